R"glsl(
uniform highp sampler2DShadow shadowMap;
out vec4 result;
#ifndef PART
in vec2 uv;
#endif
#ifdef IMAGE
in vec2 spot;  // from the lower left corner to the upper right
in vec4 tint;
#elif !defined(SCREEN)
#ifdef PART
const vec2 uv = vec2(0);
const vec3 scale = vec3(1);
#else
flat in vec3 scale;  // of the thing
#endif
in vec3 place, normal, local, inShadow;
#ifdef LIT_AT_CORNERS
in vec4 shaded;  // w: haze
in vec3 sunny;   // what the sun adds where there is no shadow
#endif

#ifdef PLAIN
#define Picture(texture_, at) vec4(1)
#else
#define Picture(texture_, at) texture(texture_, at)
#endif

/// 1 in the sun, 0 in the shadow.
float Sunlit() {
#if SHADOW_TAPS == 0
  return 1.;
#elif SHADOW_TAPS == 1
  return texture(shadowMap, inShadow);
#elif SHADOW_TAPS == 4
  float t = SHADOW_TEXEL;
  return .25 * (texture(shadowMap, inShadow + vec3(-.7, -.3, 0) * t) + texture(shadowMap, inShadow + vec3(.7, .3, 0) * t) +
                texture(shadowMap, inShadow + vec3(-.3, .7, 0) * t) + texture(shadowMap, inShadow + vec3(.3, -.7, 0) * t));
#else
  float sum = 0.;
  for (int y = -1; y <= 1; y++)
    for (int x = -1; x <= 1; x++) sum += texture(shadowMap, inShadow + vec3(x, y, 0) * SHADOW_TEXEL * 1.2);
  return sum / 9.;
#endif
}

/// With a bright rim, where the device can afford it.
vec3 Light(vec3 color, vec3 facing, float rim, float sunlit) {
  vec3 lit = color * color * (Around(facing) + Sunshine(facing) * sunlit);
#if FINE_LIGHT
  float edge = 1. - max(dot(facing, normalize(eye.xyz - place)), 0.);
  lit += edge * edge * edge * (.35 + .65 * max(facing.y, 0.)) * rim * .9 * skyColor.rgb;
#endif
  return sqrt(lit);
}

/// Contrast, and a darker border of the picture.
vec3 Tone(vec3 color) {
  color = clamp(color, 0., 1.);
  color = mix(color, color * color * (3. - 2. * color), .35);
  color = mix(vec3(dot(color, vec3(.3, .59, .11))), color, 1.08);
  vec2 off = gl_FragCoord.xy * pixel.xy - .5;
  return color * (1. - dot(off, off) * .34);
}
vec3 Finish(vec3 color) { return Tone(mix(color, fogColor.rgb, Haze(place))); }
#endif
)glsl"
