#version 330
uniform vec3 colour;
out vec4 picture;

void main()
{
    picture = vec4(colour, 0.);
}
