R"glsl(
// Everything solid: figures, buildings, props.
each float _IsGetHit = 0
each float _IsPoisoned = 0
each float _IsFreezed = 0
each float _Opacity = 1
each vec4 _Color = 1 1 1 1
uniform sampler2D _MainTex = white

#ifdef PART
/// Eyes and cheeks on the front of a head, without any texture.
vec3 Face(vec3 color) {
  float side = abs(local.x), front = step(0., local.z), soft = fwidth(local.x) + fwidth(local.y) + 1e-4;
  float eye = length((vec2(side, local.y) - vec2(.17, -.05)) * vec2(1.2, .8));
  float cheek = length(vec2(side, local.y) - vec2(.30, -.19));
  float shine = length(local.xy - vec2(local.x > 0. ? .20 : -.14, 0));
  color = mix(color, vec3(1, .52, .48), front * .55 * (1. - smoothstep(.05, .11, cheek)));
  color = mix(color, accent.rgb, front * (1. - smoothstep(.092 - soft, .092 + soft, eye)));
  return mix(color, vec3(1.6), front * (1. - smoothstep(.026 - soft, .026 + soft, shine)));
}
#endif

vec4 Paint() {
  vec3 facing = normalize(normal);
#ifdef PART
  vec3 color = tint.rgb;
  if (look.x > .5) color = Face(color);
  float rim = look.y, glow = look.z;
#else
  vec3 color = tint.rgb * _Color.rgb * texture(_MainTex, uv).rgb;
  float rim = .6, glow = 0.;
#endif
  // Feet cool and dark, heads warm and bright.
  color *= mix(vec3(.70, .66, .86), vec3(1.08, 1.06, 1.), smoothstep(fogRange.z, fogRange.w, place.y));
  color = mix(color, vec3(.45, .85, .25), _IsPoisoned * .6);
  color = mix(color, vec3(.55, .85, 1.2), _IsFreezed * .65);
  vec3 lit = mix(Light(color, facing, rim + _IsFreezed, Sunlit()), color, glow);
  return vec4(Finish(mix(lit, vec3(1), _IsGetHit * .7)), _Opacity);
}
)glsl"
