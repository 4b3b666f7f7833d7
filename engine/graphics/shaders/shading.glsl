R"glsl(
/// Feet are cool and dark, heads warm and bright, and so is what glows.
vec3 Graded(vec3 color, float height, float glow) {
  return color * mix(vec3(.70, .66, .86), vec3(1.08, 1.06, 1.), max(glow, smoothstep(fogRange.z, fogRange.w, height)));
}
vec3 Affected(vec3 color, float poisoned, float frozen) {
  return mix(mix(color, vec3(.72, .92, .08), poisoned * .4), vec3(.55, .85, 1.2), frozen * .25);
}
/// Sky from above, warm light back from the ground.
vec3 Around(vec3 facing) { return mix(groundColor.rgb, skyColor.rgb, facing.y * .5 + .5) * .62; }
/// The sun wraps around the surface.
vec3 Sunshine(vec3 facing) { return sunColor.rgb * (smoothstep(-.15, .75, dot(facing, sun.xyz)) * sun.w); }
float Haze(vec3 place) {
  float far = clamp((length(eye.xyz - place) - fogRange.x) * fogRange.y, 0., 1.);
  return far * far * fogColor.a;
}
)glsl"
