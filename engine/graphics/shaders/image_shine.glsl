R"glsl(
// A picture of the interface with a bright band that runs over it while _AnimationPercent goes from 0.2 to 1.2.
paints image
blend alpha
uniform sampler2D _MainTex = white
uniform float _AnimationPercent = 0

vec4 Paint() {
  vec4 color = texture(_MainTex, uv) * tint;
  float band = 1. - smoothstep(0., .14, abs(spot.x * .6 + spot.y * .4 - (_AnimationPercent * 1.5 - .5)));
  return vec4(color.rgb + band * .75, color.a);
}
)glsl"
