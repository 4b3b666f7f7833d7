R"glsl(
// A picture of the interface that turns from day to night.
paints image
blend alpha
uniform sampler2D _MainTex = white
uniform sampler2D _NightTex = white
uniform float _BlendValue = 0
uniform vec4 _NightColor = .42 .50 .85 1

vec4 Paint() {
  vec4 day = texture(_MainTex, uv);
  vec3 night = day.rgb * _NightColor.rgb * texture(_NightTex, uv).rgb;
  return vec4(mix(day.rgb, night, _BlendValue), day.a) * tint;
}
)glsl"
