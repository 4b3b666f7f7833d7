R"glsl(
// Clear ice: what stands in it keeps its colours, behind edges, facets and what glints on them. The more a part glows, the
// milkier it is.
blend alpha
order 1
each float _Opacity = 1

vec4 Paint() {
#ifdef PART
  float milk = look.z;
#else
  float milk = 0.;
#endif
  // A box has its own edges; whatever is round gets six sides.
  vec3 at = abs(local) * 2.;
  float isFlat = smoothstep(.88, .9, max(at.x, max(at.y, at.z)));
  float edge = max(min(at.x, at.y), min(max(at.x, at.y), at.z));
  float turn = atan(local.z, local.x) * .9549, side = floor(turn);
  float ridge = abs(fract(turn) - .5) * 2.;
  float line = mix(smoothstep(.82, .96, ridge), smoothstep(.9, .95, edge), isFlat);
  float seam = smoothstep(.74, .9, edge) * isFlat;
  float facet = mix(.5 + .5 * cos(side * 2.2), .5 + .5 * normalize(normal).y, isFlat);
  float height = local.y + .5;

  // Light that wanders over it.
  float along = dot(place, vec3(.55, .8, -.35)) * .8 + time.x * .3;
  float glint = (smoothstep(.07, .05, abs(fract(along) - .5)) + smoothstep(.03, .015, abs(fract(along) - .62))) * isFlat;

  float shine = clamp(line * mix(.5, .8, isFlat) + glint * .45 + milk * height * height * .5, 0., 1.);
  vec3 deep = mix(vec3(.3, .62, .95), vec3(1), clamp(height * 1.3, 1. - milk, 1.));
  vec3 color = mix(tint.rgb * deep * (.72 + .38 * facet), vec3(1.1), shine);
  float body = mix(.1 + .08 * facet + .3 * (1. - height) * (1. - height) + .35 * seam, .86, milk);
  return vec4(Finish(color), max(body, shine * .8) * _Opacity);
}
)glsl"
