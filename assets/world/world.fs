#version 330
in vec3 place, normal, light, rim;
in vec4 colour;
in float gloss;
flat in vec4 flash, tint;
flat in vec3 looks; // see world.vs
out vec4 picture;

uniform vec3 eye, sun, fogColour, focus;
uniform vec4 layerPlace; // scale and offset from world coordinates to the texture "layer"
uniform vec2 fog;        // the distances where fog begins and where it hides everything
uniform float saturation;
uniform sampler2D layer; // rgb: square root of a quarter of the lamps' light; alpha: 0 where the player has seen nothing yet

void main()
{
#ifdef GHOST
    vec3 crumb = fract(sin(floor(place * 18.) * mat3(12.9898, 78.233, 37.719, 26.651, 41.17, 94.673, 63.726, 10.873, 57.31)) * 43758.5); // the model dissolves in crumbs
    if (crumb.x < looks.z || looks.z > 0. && gloss < -.5)
        discard;
#endif
    vec3 n = normalize(normal), paint = colour.rgb * colour.rgb * tint.rgb; // squared, which is close to the conversion from sRGB
    vec4 map = texture(layer, (place.xz + n.xz * .55) * layerPlace.xy + layerPlace.zw); // read in front of the surface, so that a wall's side gets the light before it
    map.rgb *= map.rgb * 4.;
    map.rgb = mix(map.rgb, vec3(dot(map.rgb, vec3(.4, .4, .2))), looks.x * .55);
    vec3 lit = light + map.rgb * (.72 + .28 * n.y), sum = paint * lit * colour.a + rim * (.25 + paint);
#ifdef GLOSS
    float shine = max(dot(n, normalize(normalize(eye - place) + sun)), 0.);
    shine *= shine; shine *= shine; shine *= shine; shine *= shine * shine;
    sum += max(gloss, 0.) * (shine + .08) * lit * (.4 + paint);
#endif
    sum += paint * (1. - colour.a) * 3.2; // glowing parts don't depend on the light around them
    if (gloss > -.5)
        sum = mix(sum, flash.rgb, flash.a);
    float mist = smoothstep(fog.x, fog.y, distance(place.xz, focus.xz));
    float hidden = max(mist * mix(mist, 1., colour.a), 1. - map.a * map.a); // glowing parts shine through thin fog
    sum = mix(sum, fogColour, hidden);
    sum = max(mix(vec3(dot(sum, vec3(.3, .5, .2))), sum, saturation * (1. - looks.y)), 0.);
    sum = sum * (2.2 * sum + .1) / (sum * (2. * sum + .62) + .1); // the tone curve
    picture = vec4(sqrt(clamp(sum, 0., 1.)), tint.a); // solid things have an alpha of .5, which tells the shadows where to draw
}
