R"glsl(
// Glows from its edges inward: a hero that has grown.
outline yes
uniform sampler2D _TextureSample0 = white
uniform float _Bias = 0
uniform float _Scale = 1
uniform float _Power = 2
uniform vec4 _GlowColor = 1 .88 .45 1

vec4 Paint() {
  vec3 facing = normalize(normal);
  float edge = 1. - max(dot(facing, normalize(eye.xyz - place)), 0.);
  vec3 color = tint.rgb * texture(_TextureSample0, uv).rgb;
#ifdef FACE
  color = PaintFace(color, int(look.x * 255. + .5));
#endif
  color = Light(color, facing, 1., Sunlit());
  return vec4(Finish(color + _GlowColor.rgb * (_Bias + _Scale * pow(edge, max(_Power, .01)))), 1);
}
)glsl"
