#version 330
// A mesh pressed flat onto the floor, away from the sun.

in vec3 vertexPosition;
in vec2 vertexTexCoord;

uniform mat4 mvp;
uniform sampler2D poses;
uniform ivec3 batch; // the first copy's first texel, texels a copy, the first part that the mesh uses
uniform vec3 slant; // the sun's way for each unit of height, and the floor's height

vec4 texel(int i) { return texelFetch(poses, ivec2(i & 1023, i >> 10), 0); }

void main()
{
    int part = batch.x + gl_InstanceID * batch.y + 4 + (batch.z + int(vertexTexCoord.x + .5)) * 3;
    vec4 at = vec4(vertexPosition, 1.);
    vec3 place = vec3(dot(texel(part), at), dot(texel(part + 1), at), dot(texel(part + 2), at));
    place.xz -= slant.xy * max(place.y - slant.z, 0.);
    place.y = slant.z;
    gl_Position = mvp * vec4(place, 1.);
}
