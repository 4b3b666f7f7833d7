R"glsl(
// A unit that thins out where it would hide the squad, which stands at _WorldPos.
tag DisableOutline
cuts yes
uniform vec4 _WorldPos = 0 -99 0 0
uniform float _FadeRadius = 3.5

void Cut() {
#ifndef SHADOW_PASS
  // What lies on the way from the eye to the squad, in a pattern of four by four pixels.
  vec3 toSquad = _WorldPos.xyz + vec3(0, 1, 0) - eye.xyz;
  float along = dot(place - eye.xyz, toSquad) / dot(toSquad, toSquad);
  float apart = length(place - eye.xyz - toSquad * min(along, 1.));
  float left = smoothstep(_FadeRadius * .5, _FadeRadius, apart) * .75 + .25;
#ifdef OUTLINE_PASS
  // That is its back, which would show through the holes.
  if ((along - 1.) * length(toSquad) < 3. && length(place - eye.xyz - toSquad * along) < _FadeRadius) discard;
#else
  ivec2 pixel = ivec2(gl_FragCoord.xy) & 3;
  int order = ((pixel.x ^ pixel.y) & 1) * 8 + (pixel.y & 1) * 4 + (((pixel.x ^ pixel.y) >> 1) & 1) * 2 + (pixel.y >> 1);
  if ((along - 1.) * length(toSquad) < .6 && left < (float(order) + .5) / 16.) discard;
#endif
#endif
}
)glsl"
