#version 330
// Shadows: meshes flattened onto the floor, away from the sun.

in vec3 vertexPosition;
in vec2 vertexTexCoord;

uniform mat4 mvp;
uniform sampler2D poses;
uniform ivec3 batch; // see world.vs
uniform vec3 slant; // xy: the sun's direction for each unit of height; z: the floor's height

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
