R"glsl(
// A coloured texture, or a part of it.
each vec4 _Color = 1 1 1 1
each vec4 _MainTex_ST = 1 1 0 0
each float _Opacity = 1
uniform sampler2D _MainTex = white

vec4 TextureColor() {
  vec4 color = tint * _Color * texture(_MainTex, uv * _MainTex_ST.xy + _MainTex_ST.zw);
  return vec4(color.rgb, color.a * _Opacity);
}
)glsl"
