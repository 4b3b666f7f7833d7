R"glsl(
// An island of a chart, in the interface: surf, a beach, cliffs, and a terrace on them. One unit is a third of its width.
paints image
blend alpha
uniform vec4 _Water = .45 .92 .92 1
uniform vec4 _Sand = 1 .89 .64 1
uniform vec4 _Rock = .72 .50 .34 1
uniform vec4 _Ground = .42 .78 .29 1
uniform vec4 _Patches = .62 .87 .30 1
uniform vec4 _Specks = 1 1 1 1
uniform vec4 _Pools = 0 0 0 0
uniform vec4 _Cracks = 0 0 0 0
uniform vec4 _Terrace = .2 .2 .4 .16
uniform vec4 _Outline = 0 0 0 0
uniform vec4 _Bays = 0 0 0 0
uniform vec4 _Size = 720 540 0 0
uniform float _Seconds = 0

const vec3 ink = vec3(.12, .1, .2);
const float slant = 1.65, cliffHeight = .2;
float thin;

float Inside(float away) { return clamp(.5 - away / thin, 0., 1.); }
vec2 Times(vec2 a, vec2 b) { return vec2(a.x * b.x - a.y * b.y, a.x * b.y + a.y * b.x); }

/// How far outside of a coast; the higher the kind, the more its bays differ from those of the beach.
float Coast(vec2 at, float radius, float kind) {
  at.y *= slant;
  float far = max(length(at), 1e-4);
  vec2 one = at / far, two = Times(one, one), three = Times(two, one), five = Times(three, two);
  float bulge = dot(_Outline, vec4(two, three)) + dot(mix(_Bays, -_Bays.yxwz, kind), vec4(five, Times(five, three)));
  return far - radius * (1. + bulge);
}

/// From -1 to 1.
float Swell(vec2 at) {
  at += _Outline.xz * 90.;
  return .5 * (sin(at.x + 1.6 * sin(at.y * .83)) + sin(at.y * 1.17 + 1.4 * sin(at.x * .71)));
}

vec3 Lawn(vec2 at) {
  at.y *= slant;
  float swell = Swell(at * 5.5);
  vec3 color = mix(_Ground.rgb, _Patches.rgb, .75 * Inside((.2 - swell) * .2)) * (1. - .07 * at.x);
  vec2 chance = fract(floor(at * 7.) * mat2(.437, .719, .291, .563));
  chance = fract(chance * (chance.yx * 31. + 17.));
  float speck = length((fract(at * 7.) - .2 - .6 * chance) * vec2(1, .8)) / 7. - .02;
  color = mix(color, _Specks.rgb, Inside(speck) * step(.55, fract(chance.x * 9.)) * _Specks.a);
  color *= 1. - .25 * Inside((swell + .3) * .2) * _Pools.a;
  color = mix(color, _Pools.rgb, Inside((swell + .4) * .2) * _Pools.a);
  float crack = abs(swell + .1) * .2, heat = .85 + .15 * sin(_Seconds * 2. + at.x * 5.);
  return mix(color, _Cracks.rgb, max(Inside(crack - .012), .4 * smoothstep(.06, 0., crack)) * heat * _Cracks.a);
}

/// Land on cliffs, laid over what is there.
vec3 Raised(vec3 color, vec2 at, float radius, float height, float kind) {
  float foot = Coast(at, radius, kind);
  if (foot > height * slant + .12) return color;
  float top = Coast(at - vec2(0, height), radius, kind);
  float lip = Coast(at - vec2(0, height - .035 - .025 * abs(sin(at.x * 21.))), radius, kind);
  float wall = min(min(foot, top), min(lip, Coast(at - vec2(0, height * .4), radius, kind)));
  color *= 1. - .2 * Inside(foot - .075) * step(at.y, 0.);
  color = mix(color, ink, Inside(wall - .018));

  float column = at.x * 9. + sin(at.x * 13.) * .5, rise = clamp(-foot / (height * slant), 0., 1.);
  float facet = fract(floor(column) * .618);
  vec3 rock = _Rock.rgb * (.72 + .22 * facet + .2 * rise - .16 * at.x / radius);
  rock *= 1. - .22 * max(Inside((fract(column) - .1) / 9.), Inside(abs(rise - .2 - .4 * facet) * .3 - .008));
  color = mix(color, rock, Inside(wall));
  color = mix(color, _Ground.rgb * .72, Inside(lip));
  return top > thin ? color : mix(color, Lawn(at) + .1 * Inside(-top - .035), Inside(top));
}

vec4 Paint() {
  vec2 at = (spot - vec2(.5, .46)) * _Size.xy / _Size.x * 3.;
  thin = fwidth(at.x) * 1.3;
  float beach = Coast(at + vec2(0, .02), 1.02, 0.);
  float tide = fract(_Seconds * .22 + _Bays.x * 40.);
  float foam = max(Inside(beach - .045 - .015 * sin(_Seconds * 1.4 + at.x * 9.)),
                   Inside(abs(beach - .26 + .21 * tide) - .013) * tide * .9);
  float shallows = .5 * Inside(beach - .17) + .4 * smoothstep(.33, .1, beach);
  vec4 color = vec4(mix(_Water.rgb, vec3(1), foam), max(shallows, foam));
  color.rgb = mix(color.rgb, _Sand.rgb * (1. - .12 * Inside(-beach - .04)), Inside(beach));
  color.rgb = Raised(color.rgb, at - vec2(0, .02), .85, cliffHeight, .6);
  color.rgb = Raised(color.rgb, at - _Terrace.xy - vec2(0, cliffHeight), _Terrace.z, _Terrace.w, 1.);
  // What rises above the shallows hides the sea too.
  float high = min(Coast(at - vec2(0, .02 + cliffHeight), .85, .6),
                   Coast(at - _Terrace.xy - vec2(0, cliffHeight + _Terrace.w), _Terrace.z, 1.));
  float side = Coast(at - _Terrace.xy - vec2(0, cliffHeight + _Terrace.w * .4), _Terrace.z, 1.);
  color.a = max(color.a, Inside(min(high, side) - .018));
  return color * tint;
}
)glsl"
