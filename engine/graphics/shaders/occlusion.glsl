R"glsl(
// How far in front of the camera everything stands, in two bytes, and its colour in the others. Nothing below the ground.
outline yes

vec4 Paint() {
  if (place.y < 0.) discard;
  float away = dot(place - eye.xyz, cross(rightward.xyz, upward.xyz)) * 64.;
  vec3 color = floor(sqrt(tint.rgb) * vec3(7.99, 7.99, 3.99));
  return vec4(floor(away / 256.), mod(floor(away), 256.), color.r * 32. + color.g * 4. + color.b, 255) / 255.;
}
)glsl"
