R"glsl(
// Figures on weak devices: light is worked out at their corners, only shadows for every pixel, and all have the same
// eyes.
light corners
outline yes

vec4 Paint() {
  vec3 color = sqrt(shaded.rgb + sunny * Sunlit());
#ifdef FACE
  float eyes = length((vec2(abs(local.x), local.y) - vec2(.17, -.05)) * vec2(1.2, .8));
  color = mix(color, accent.rgb, step(.001, look.x) * step(0., local.z) * (1. - smoothstep(.08, .12, eyes)));
#endif
  return vec4(Tone(mix(color, fogColor.rgb, shaded.w)), effects.w);
}
)glsl"
