#version 330
// Glows, smoke, rings and trails, from one texture atlas.

in vec3 vertexPosition;
in vec2 vertexTexCoord;
in vec4 vertexColor; // premultiplied; a lower alpha adds more light instead of covering

uniform mat4 mvp;

out vec2 at;
out vec4 colour;

void main()
{
    at = vertexTexCoord;
    colour = vertexColor;
    gl_Position = mvp * vec4(vertexPosition, 1.);
}
