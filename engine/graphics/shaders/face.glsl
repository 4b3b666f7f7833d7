R"glsl(
#ifdef FACE
layout(std140) uniform Faces { vec4 faceRows[64 * 6]; };
#define INSIDE(distance) (1. - smoothstep(-soft, soft, distance))
const vec3 ink = vec3(.09, .06, .13);

/// A face that a figure describes itself: face_table.h tells what its row holds. `p` is on the right side.
vec3 PaintOwnFace(vec3 color, int row, vec2 p, float soft) {
  vec4 eyes = faceRows[row], lids = faceRows[row + 1], more = faceRows[row + 2];
  vec4 brows = faceRows[row + 3], hair = faceRows[row + 4], mouth = faceRows[row + 5];
  color = mix(color, vec3(1, .52, .48), more.z * (1. - smoothstep(.05, .12, length(p - vec2(.3, -.19)))));

  vec2 eye = p - eyes.xy;
  eye.y -= eye.x * lids.z;
  float narrow = min(eyes.z, eyes.w), lowered = step(0., local.x) * more.y;
  float ball = (length(eye / eyes.zw) - 1.) * narrow;
  float lid = eye.y - lids.x - eye.x * lids.y + lowered;
  float open = max(ball, max(lid, -eye.y - lids.w));
  float pupil = max(open, (length(eye / eyes.zw) - more.x) * narrow);
  color = mix(color, vec3(1.15), INSIDE(open));
  color = mix(color, accent.rgb, INSIDE(pupil));
  color = mix(color, ink, INSIDE(max(abs(lid) - .018, ball - .02)));
  float shine = length(vec2(sign(local.x) * eye.x, eye.y) - vec2(.32 * narrow, .42 * eyes.w) * more.x) - .32 * narrow;
  color = mix(color, vec3(1.6), INSIDE(max(shine, open + .015)));

  vec2 brow = p - brows.xy + vec2(0, lowered * .4);
  brow.y -= brow.x * hair.w - more.w * (brow.x * brow.x) / (brows.z * brows.z + 1e-4);
  color = mix(color, hair.rgb, INSIDE(length(vec2(max(abs(brow.x) - brows.z, 0.), brow.y)) - brows.w));

  float across = p.x / (mouth.y + 1e-4), high = local.y - mouth.x - mouth.z * across * across;
  float inside = max(high, -mouth.w * (1. - across * across) - high);
  color = mix(color, high > -mouth.w * .45 ? vec3(1.1) : vec3(.5, .1, .16), INSIDE(inside) * step(.001, mouth.w));
  float lips = min(length(vec2(max(p.x - mouth.y, 0.), high)), mouth.w > 0. ? abs(inside) : 1.) - .015;
  return mix(color, vec3(.3, .1, .14), INSIDE(lips) * step(.001, mouth.y));
}

/// Eyes and cheeks on the front of a head, without any texture. `kind` is a Face, or from 16 on a row of the table.
vec3 PaintFace(vec3 color, int kind) {
  if (kind == 0 || local.z < 0.) return color;
  vec2 p = vec2(abs(local.x), local.y);  // both sides are alike
  float soft = fwidth(local.x) + fwidth(local.y) + 1e-4;
  if (kind >= 16) return PaintOwnFace(color, (kind - 16) * 6, p, soft);

  if (kind == 7) {  // one eye
    float eye = length(local.xy - vec2(0, .02));
    color = mix(color, vec3(1.15), INSIDE(eye - .25));
    color = mix(color, accent.rgb * 1.6, INSIDE(eye - .14));
    color = mix(color, vec3(.08, .06, .12), INSIDE(eye - .08));
    return mix(color, vec3(1.6), INSIDE(length(local.xy - vec2(.06, .09)) - .035));
  }
  if (kind == 8) {  // skull
    vec3 dark = color * .16;
    color = mix(color, dark, INSIDE(length((p - vec2(.17, .0)) * vec2(1., .85)) - .115));
    color = mix(color, accent.rgb * 1.5, INSIDE(length(p - vec2(.17, .0)) - .035));
    color = mix(color, dark, INSIDE(max(p.x * 1.6 + (local.y + .13) * .6 - .06, -(local.y + .19))));
    return mix(color, dark, INSIDE(abs(p.x - .06) - .012) * step(local.y, -.25) * step(-.36, local.y));
  }

  const vec2 at = vec2(.17, -.05);
  float size = kind == 5 ? .115 : .092;
  float eye = length((p - at) * vec2(1.2, .8)) - size;
  // A lid covers what lies above a line: angry ones fall toward the nose, sad ones away from it.
  float slope = kind == 2 || kind == 6 ? .7 : kind == 3 ? -.6 : 0.;
  float lid = p.y - at.y - (kind == 2 || kind == 6 ? .03 : kind == 3 ? .05 : kind == 4 ? .0 : 1.) - (p.x - at.x) * slope;
  float open = max(eye, lid);
  if (kind != 6) color = mix(color, vec3(1, .52, .48), .55 * (1. - smoothstep(.05, .11, length(p - vec2(.30, -.19)))));
  if (kind == 5) color = mix(color, vec3(1.15), INSIDE(open));
  color = mix(color, kind == 6 ? accent.rgb * 1.8 : accent.rgb, INSIDE(kind == 5 ? eye + .05 : open));
  if (kind >= 2 && kind <= 4) color = mix(color, accent.rgb, INSIDE(abs(lid) - .018) * INSIDE(eye - .03));
  if (kind == 5) color = mix(color, vec3(.35, .12, .15), INSIDE(length((local.xy - vec2(0, -.27)) * vec2(1., .8)) - .05));
  float shine = length(local.xy - vec2(local.x > 0. ? .20 : -.14, .0)) - .026;
  return kind == 6 ? color : mix(color, vec3(1.6), INSIDE(shine) * INSIDE(lid + .02));
}
#endif
)glsl"
