#version 330
// Everything solid. One call draws all copies of a mesh; each copy reads its looks and the places of its parts from "poses".

in vec3 vertexPosition;
in vec3 vertexNormal;
in vec4 vertexColor;    // alpha: 1 for normal parts, down to 0 for glowing ones
in vec2 vertexTexCoord; // x: the number of the part; y: gloss, or -1 for an outline

uniform mat4 mvp;
uniform sampler2D poses; // per copy: flash and its strength; tint, opacity; rim, share dissolved; actor, grey, 0, 0; then 3 matrix rows per part
uniform ivec3 batch; // the first texel of the first copy, texels per copy, the number of the mesh's first part
uniform vec4 lamp[4];    // xyz: place; w: range
uniform vec3 lampColour[4], eye, sun, sunColour, sky, ground, rimColour;
uniform vec2 outline;    // width in clip space

out vec3 place, normal, light, rim;
out vec4 colour;
out float gloss;
flat out vec4 flash, tint;
flat out vec3 looks; // actor, grey, share dissolved

vec4 texel(int i) { return texelFetch(poses, ivec2(i & 1023, i >> 10), 0); }

void main()
{
    int copy = batch.x + gl_InstanceID * batch.y;
    flash = texel(copy);
    tint = texel(copy + 1);
    vec4 ownRim = texel(copy + 2);
    looks = vec3(texel(copy + 3).xy, ownRim.a);
    int part = copy + 4 + (batch.z + int(vertexTexCoord.x + .5)) * 3;
    vec4 x = texel(part), y = texel(part + 1), z = texel(part + 2), at = vec4(vertexPosition, 1.);
    place = vec3(dot(x, at), dot(y, at), dot(z, at));
    normal = normalize(vec3(dot(x.xyz, vertexNormal), dot(y.xyz, vertexNormal), dot(z.xyz, vertexNormal)));
    colour = vertexColor;
    gloss = vertexTexCoord.y;
    gl_Position = mvp * vec4(place, 1.);
    light = vec3(.6);
    rim = vec3(0.);
    if (gloss < -.5)
    {
        vec4 away = mvp * vec4(normal, 0.);
        gl_Position.xy += normalize(away.xy + 1e-5) * outline * gl_Position.w;
        return;
    }
    light = mix(ground, sky, normal.y * .5 + .5) * (1. + looks.x * .5) + sunColour * smoothstep(-.08, .75, dot(normal, sun));
    for (int i = 0; i < 4; i++)
    {
        vec3 way = lamp[i].xyz - place;
        float far = length(way) + 1e-4, near = max(1. - far / lamp[i].w, 0.);
        light += lampColour[i] * near * near * (dot(normal, way / far) * .6 + .4);
    }
    float edge = 1. - max(dot(normal, normalize(eye - place)), 0.);
    rim = rimColour * edge * edge * edge * clamp(normal.y + .3, 0., 1.) * looks.x + ownRim.rgb * edge * edge;
}
