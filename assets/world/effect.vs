#version 330
// Glows, smoke, rings and trails: pictures of one atlas. They fade where the layer was not seen yet.

in vec3 vertexPosition;
in vec2 vertexTexCoord;
in vec4 vertexColor; // premultiplied; the less alpha, the more it is added

uniform mat4 mvp;
uniform vec4 layerPlace;
uniform sampler2D layer;

out vec2 at;
out vec4 colour;

void main()
{
    float seen = textureLod(layer, vertexPosition.xz * layerPlace.xy + layerPlace.zw, 0.).a;
    at = vertexTexCoord;
    if (at.y > 1.5) // two too far down: it lies over everything, seen or not
    {
        at.y -= 2.;
        seen = 1.;
    }
    colour = vertexColor * seen * seen;
    gl_Position = mvp * vec4(vertexPosition, 1.);
}
