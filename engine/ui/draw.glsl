R"glsl(
// Both stages of what DrawList draws. Where ONLY says that all instances are of one kind, nothing is computed for the
// others; images are then whole ones from one texture. One instance is one of these:
#define BOX 0
#define IMAGE 1
#define GLYPH 2        // its picture holds distances to its edge
#define GLYPH_RIM 3    // the outline or the shadow behind it
#define SMALL_GLYPH 4  // its picture is drawn as it is

#ifdef VERTEX
layout(location = 0) in vec3 corner;  // the bottom left one
layout(location = 1) in vec3 across;
layout(location = 2) in vec3 upright;
layout(location = 3) in vec4 region;  // left, bottom, right, top in the texture
layout(location = 4) in vec4 topLeft;
layout(location = 5) in vec4 topRight;
layout(location = 6) in vec4 bottomLeft;
layout(location = 7) in vec4 bottomRight;
layout(location = 8) in vec4 edge;
layout(location = 9) in vec4 numbers;
layout(location = 10) in uvec4 kinds;  // kind, texture or page, mask, how an image is filled

uniform mat4 canvasToClip;
uniform vec2 pixels;

out vec2 fromMiddle, uv;
out vec3 onCanvas;
out vec4 tint;
out float pixelsPerUnit;
flat out vec2 half_;
flat out vec4 edgeColor, sizes;
flat out uvec4 what;

float PixelsOf(vec3 direction, vec4 at) {
  vec2 moved = (canvasToClip * vec4(direction, 0)).xy / at.w;
  return length(moved * pixels) * .5;
}

void main() {
  vec2 part = vec2(gl_VertexID & 1, gl_VertexID >> 1);
  vec2 size = vec2(length(across), length(upright));
  vec4 middle = canvasToClip * vec4(corner + (across + upright) * .5, 1);
  pixelsPerUnit = max(PixelsOf(across / max(size.x, 1e-6), middle), PixelsOf(upright / max(size.y, 1e-6), middle));

  // Soft edges reach beyond the shape.
  float room = kinds.x == uint(BOX) || (kinds.x == uint(IMAGE) && numbers.x > 0.) ? 1. / max(pixelsPerUnit, 1e-6) : 0.;
  if (kinds.x == uint(BOX)) room += numbers.w;
  vec2 spread = part + (part * 2. - 1.) * room / max(size, vec2(1e-6));

  vec3 place = corner + across * spread.x + upright * spread.y;
  gl_Position = canvasToClip * vec4(place, 1);
  onCanvas = place;
  half_ = size * .5;
  fromMiddle = (spread - .5) * size;
  uv = mix(region.xy, region.zw, spread);
  float height = kinds.x == uint(GLYPH) ? (spread.y - numbers.z) * numbers.w : spread.y;
  tint = mix(mix(bottomLeft, bottomRight, spread.x), mix(topLeft, topRight, spread.x), height);
  edgeColor = edge;
  sizes = numbers;
  what = kinds;
}
#endif

#ifdef FRAGMENT
in vec2 fromMiddle, uv;
in vec3 onCanvas;
in vec4 tint;
in float pixelsPerUnit;
flat in vec2 half_;
flat in vec4 edgeColor, sizes;
flat in uvec4 what;

uniform highp sampler2DArray glyphs;
uniform sampler2D image0, image1, image2, image3, image4, image5;
struct Mask {
  vec4 middle, across, upright;  // w: radius; half of the width and of the height
  vec4 within;                   // x: the mask it lies in
};
layout(std140) uniform Masks { Mask masks[256]; };
out vec4 color;

float ToEdge(vec2 from, vec2 halfSize, float radius) {
  radius = min(radius, min(halfSize.x, halfSize.y));
  vec2 beyond = abs(from) - halfSize + radius;
  return length(max(beyond, 0.)) + min(max(beyond.x, beyond.y), 0.) - radius;
}

/// How much of this pixel all masks around it leave.
float Unmasked() {
  float left = 1.;
  for (int mask = int(what.z); mask > 0;) {
    Mask box = masks[mask];
    vec3 from = onCanvas - box.middle.xyz;
    vec2 inBox = vec2(dot(from, box.across.xyz), dot(from, box.upright.xyz));
    left *= clamp(.5 - ToEdge(inBox, vec2(box.across.w, box.upright.w), box.middle.w) * pixelsPerUnit, 0., 1.);
    mask = int(box.within.x);
  }
  return left;
}

vec4 Image() {
  const float sharper = -.6;  // takes a larger copy of the picture than its size on the screen asks for
#ifdef ONLY
  return texture(image0, uv, sharper);
#else
  uint slot = what.y;
  if (slot == 0u) return texture(image0, uv, sharper);
  if (slot == 1u) return texture(image1, uv, sharper);
  if (slot == 2u) return texture(image2, uv, sharper);
  if (slot == 3u) return texture(image3, uv, sharper);
  if (slot == 4u) return texture(image4, uv, sharper);
  return texture(image5, uv, sharper);
#endif
}

/// How much of this pixel shows of an image that is filled in part. The order is that of Filled.
float Filled(uint how, float amount) {
  vec2 part = fromMiddle / half_ * .5 + .5;
  float inside;  // canvas units, from where it ends
  if (how == 1u) inside = (amount - part.x) * half_.x * 2.;
  else if (how == 2u) inside = (amount - 1. + part.x) * half_.x * 2.;
  else if (how == 3u) inside = (amount - part.y) * half_.y * 2.;
  else if (how == 4u) inside = (amount - 1. + part.y) * half_.y * 2.;
  else {
    float side = how == 5u ? fromMiddle.x : -fromMiddle.x;
    float angle = fract(atan(side, fromMiddle.y) / 6.2831853);
    inside = (amount - angle) * 6.2831853 * length(fromMiddle);
  }
  return clamp(inside * pixelsPerUnit + .5, 0., 1.);
}

void main() {
#ifdef ONLY
  const uint kind = uint(ONLY), how = 0u;
#else
  uint kind = what.x, how = what.w;
#endif
  color = tint;
  if (kind >= uint(GLYPH)) {
    float seen = texture(glyphs, vec3(uv, what.y)).r;
    if (kind == uint(SMALL_GLYPH)) {
      color.a *= seen;
    } else {
      float inside = (seen - 128. / 255.) * sizes.x + sizes.y;
      float soft = kind == uint(GLYPH_RIM) ? max(sizes.z * pixelsPerUnit, .5) : .5;
      color.a *= clamp(inside * pixelsPerUnit / soft * .5 + .5, 0., 1.);
      // Under a letter that shines through, its rim is hollow.
      if (kind == uint(GLYPH_RIM) && sizes.w > 0.) color.a *= clamp(.5 - (inside - sizes.w) * pixelsPerUnit, 0., 1.);
    }
  } else {
    float outside = ToEdge(fromMiddle, half_, fromMiddle.y > 0. ? sizes.x : sizes.y);
    if (kind == uint(IMAGE)) {
      color *= Image();
      if (how >= 8u) color.rgb = vec3(dot(color.rgb, vec3(.3, .55, .15)));
      if ((how & 7u) != 0u) color.a *= Filled(how & 7u, sizes.z);
      if (sizes.x > 0.) color.a *= clamp(.5 - outside * pixelsPerUnit, 0., 1.);
    } else {
      if (sizes.z > 0.) color = mix(color, edgeColor, clamp((outside + sizes.z) * pixelsPerUnit + .5, 0., 1.));
      color.a *= sizes.w > 0. ? 1. - smoothstep(-sizes.w, sizes.w, outside) : clamp(.5 - outside * pixelsPerUnit, 0., 1.);
    }
  }
  if (what.z != 0u) color.a *= Unmasked();
}
#endif
)glsl"
