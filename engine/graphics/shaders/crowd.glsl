R"glsl(
// Figures on weak devices: light is worked out at their corners, only shadows for every pixel, and whoever has no face
// of its own has the same eyes.
light corners
outline yes

vec4 Paint() {
  vec3 color = sqrt(shaded.rgb + sunny * Sunlit());
#ifdef FACE
  float eyes = length((vec2(abs(local.x), local.y) - vec2(.17, -.05)) * vec2(1.2, .8));
  int face = int(look.x * 255. + .5);
  if (face >= 16)
    color = PaintFace(color, face);
  else
    color = mix(color, accent.rgb, step(.001, look.x) * step(0., local.z) * (1. - smoothstep(.08, .12, eyes)));
#endif
  return vec4(Tone(mix(color, fogColor.rgb, shaded.w)), effects.w);
}
)glsl"
