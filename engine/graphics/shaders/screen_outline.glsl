R"glsl(
// Lines where something stands before something else that is much farther away; none where _OcclusionTex is black.
paints screen
uniform sampler2D _MainTex = white
uniform sampler2D _DepthTex = white
uniform sampler2D _OcclusionTex = white
uniform float _OutlineThickness = 1
uniform float _OutlineBlurSize = 1
uniform vec4 _OutlineColor = .10 .09 .20 1

float Depth(vec2 at) { return 1. / max(1.0001 - texture(_DepthTex, at).r, 1e-4); }

vec4 Paint() {
  vec2 reach = pixel.xy * _OutlineThickness;
  float here = Depth(uv), edge = 0.;
  for (int i = 0; i < 8; i++) {
    float angle = float(i) * .7854;
    edge = max(edge, abs(Depth(uv + vec2(cos(angle), sin(angle)) * reach) - here));
  }
  float line = smoothstep(.02, .02 + .05 * max(_OutlineBlurSize, .1), edge / here);
  vec3 color = texture(_MainTex, uv).rgb;
  return vec4(mix(color, _OutlineColor.rgb, line * _OutlineColor.a * texture(_OcclusionTex, uv).r), 1);
}
)glsl"
