R"glsl(
// Whoever stands hidden: _OcclusionTex knows where somebody is, and how far away (see occlusion).
paints screen
blend alpha
uniform sampler2D _OcclusionTex = black
uniform float _OutlineThickness = 2
uniform float _OutlineBlurSize = 1
uniform vec4 _OutlineColor = 1 1 1 .9

const float clearance = .9;  // metres: what stands nearer to somebody hides nothing

float Away(vec4 found) { return dot(found.rg, vec2(255. * 256., 255)) / 64.; }

/// 1 on the border of somebody, 0 well inside.
float Border(ivec2 spot, float away) {
  ivec2 most = textureSize(_OcclusionTex, 0) - 1;
  float reach = _OutlineThickness * float(most.x) / 540., outside = 0.;
  for (int i = 0; i < 8; i++) {
    float angle = float(i) * .7854;
    ivec2 near = clamp(spot + ivec2(round(vec2(cos(angle), sin(angle)) * reach)), ivec2(0), most);
    vec4 there = texelFetch(_OcclusionTex, near, 0);
    outside += there.a == 0. || Away(there) > away + clearance ? .125 : 0.;
  }
  return clamp(outside / (.05 + .3 * _OutlineBlurSize), 0., 1.);
}

vec4 Paint() {
  ivec2 spot = ivec2(uv * vec2(textureSize(_OcclusionTex, 0)));
  vec4 here = texelFetch(_OcclusionTex, spot, 0);
  vec4 color = vec4(0);
  gl_FragDepth = 0.;
  for (int once = 0; once < 1 && here.a > 0.; once++) {  // nearly all pixels are spared this
    float away = Away(here), bits = floor(here.b * 255. + .5);
    vec4 clip = toClip * vec4(eye.xyz + cross(rightward.xyz, upward.xyz) * (away - clearance), 1);
    gl_FragDepth = clip.z / clip.w * .5 + .5;
    vec3 own = vec3(floor(bits / 32.) / 7., mod(floor(bits / 4.), 8.) / 7., mod(bits, 4.) / 3.);
    color = mix(vec4(own * own, .4), _OutlineColor, Border(spot, away));
  }
  return color;
}
)glsl"
