R"glsl(
// The edge of a round zone on the ground: a fine line, a glow within it, and a wave that runs out to it.
blend alpha
order -20
each vec4 _Color = 1 1 1 1

vec4 Paint() {
  float far = length(uv - .5) * 2.;
  float edge = (1. - far) * scale.x * .5;  // world units from the rim
  float soft = fwidth(edge) + 1e-4;
  float line = 1. - smoothstep(.07, .07 + soft, edge);
  float glow = exp(-edge * 2.2) * .3;
  float wave = fract(time.x * .4) * 1.5 - far;
  float ripple = smoothstep(0., .015, wave) * exp(-abs(wave) * 9.) * smoothstep(.35, 1., far) * .16;
  float alpha = max(line * .9, glow + ripple) * smoothstep(0., soft, edge);
  return vec4(mix(_Color.rgb, vec3(1), line * .2), alpha * _Color.a);
}
)glsl"
