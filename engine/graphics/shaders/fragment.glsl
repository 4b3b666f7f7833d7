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

/// Sun that wraps around the surface, sky from above, warm light back from the ground, and a rim.
vec3 Light(vec3 color, vec3 facing, float rim, float sunlit) {
  color *= color;
  float sunny = smoothstep(-.15, .75, dot(facing, sun.xyz)) * sunlit;
  vec3 around = mix(groundColor.rgb, skyColor.rgb, facing.y * .5 + .5);
  vec3 lit = color * (around * .62 + sunColor.rgb * (sunny * sun.w));
#if RIM
  float edge = 1. - max(dot(facing, normalize(eye.xyz - place)), 0.);
  lit += edge * edge * edge * (.35 + .65 * max(facing.y, 0.)) * rim * .9 * skyColor.rgb;
#endif
  return sqrt(lit);
}

/// Distance, contrast and a darker border of the picture.
vec3 Finish(vec3 color) {
  float far = clamp((length(eye.xyz - place) - fogRange.x) * fogRange.y, 0., 1.);
  color = mix(color, fogColor.rgb, far * far * fogColor.a);
  color = clamp(color, 0., 1.);
  color = mix(color, color * color * (3. - 2. * color), .35);
  color = mix(vec3(dot(color, vec3(.3, .59, .11))), color, 1.08);
  vec2 off = gl_FragCoord.xy * pixel.xy - .5;
  return color * (1. - dot(off, off) * .34);
}
#endif
)glsl"
