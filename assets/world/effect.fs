#version 330
in vec2 at;
in vec4 colour;
out vec4 picture;

uniform sampler2D atlas;

void main()
{
    picture = colour * texture(atlas, at).r;
}
