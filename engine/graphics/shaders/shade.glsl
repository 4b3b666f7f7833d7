R"glsl(
// A unit that turns into a shadow with a shimmering edge as it fades; opaque, it looks like any other.
#define SHADES
uniform vec4 _ShadeColor = .2 0 .75 1
uniform vec4 _EdgeColor = .75 .5 1 1

vec4 Shade(vec3 lit, vec3 facing, float opacity) {
  float edge = smoothstep(.45, .9, 1. - max(dot(facing, normalize(eye.xyz - place)), 0.));
  vec3 shade = mix(_ShadeColor.rgb, _EdgeColor.rgb, edge);
  return vec4(Finish(mix(shade, lit, smoothstep(.3, 1., opacity))), min(opacity * (1. + edge * 1.5), 1.));
}
)glsl"
