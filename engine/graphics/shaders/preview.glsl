R"glsl(
// A thing that is being placed: one colour says whether it may stand there.
outline yes
each vec4 _Color = 0 1 0 1

vec4 Paint() {
  vec3 color = mix(tint.rgb, _Color.rgb, .62);
  return vec4(Finish(Light(color, normalize(normal), 1.5, 1.) + _Color.rgb * .12), 1);
}
)glsl"
