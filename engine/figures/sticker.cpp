#include "engine/figures/sticker.h"

#include "engine/base/sort.h"
#include "engine/graphics/painters/face_table.h"
#include "engine/particles/stamps.h"

namespace Engine {

namespace {

constexpr float lighter = 1.1f, darker = 0.78f;  // from the top to the bottom of a part
constexpr Color ink = Color::Hex(0x1f1933);

/// What is seen of one part: a shape in a box that is turned.
struct Sticker {
  Vec2 middle, half;
  float turn = 0;   // radians, against the clock
  float depth = 0;  // of its nearest point, away from the viewer
  Shape shape;
  Stamp stamp;
  const FigureModel::BodyPart* part;
  Affine place;
};

Vec2 Seen(Vec3 v) { return {v.x, v.y}; }

/// Around an ellipsoid: from the spread of its axes as the viewer sees them.
void FitRound(Sticker& sticker) {
  Vec2 a = Seen(sticker.place.x), b = Seen(sticker.place.y), c = Seen(sticker.place.z);
  float xx = a.x * a.x + b.x * b.x + c.x * c.x, yy = a.y * a.y + b.y * b.y + c.y * c.y;
  float xy = a.x * a.y + b.x * b.y + c.x * c.y;
  float middle = (xx + yy) / 2, spread = std::sqrt((xx - yy) * (xx - yy) / 4 + xy * xy);
  float longSide = std::sqrt(middle + spread) / 2, shortSide = std::sqrt(std::max(middle - spread, 0.0f)) / 2;
  float angle = 0.5f * std::atan2(2 * xy, xx - yy);  // of the long side
  // Turned as little as possible: light still falls from above.
  bool stands = std::abs(angle) > pi / 4;
  sticker.turn = stands ? angle - std::copysign(pi / 2, angle) : angle;
  sticker.half = stands ? Vec2(shortSide, longSide) : Vec2(longSide, shortSide);
}

/// Along the axis on which the shape stands, as wide as the other two make it.
void FitUpright(Sticker& sticker, float width) {
  Vec2 b = Seen(sticker.place.y);
  float length = glm::length(b);
  if (length < 0.2f * glm::length(sticker.place.y)) return FitRound(sticker);  // seen from its end
  Vec2 upward = b / length, across(upward.y, -upward.x);
  Vec2 a = Seen(sticker.place.x), c = Seen(sticker.place.z);
  float wide = std::hypot(glm::dot(a, across), glm::dot(c, across)) * width;
  float tall = length + 0.3f * std::hypot(glm::dot(a, upward), glm::dot(c, upward));
  sticker.turn = std::atan2(upward.y, upward.x) - pi / 2;
  sticker.half = {wide / 2, tall / 2};
}

/// How much of its depth counts when it is asked what lies in front: helmets, hats and belts go around what they sit
/// on, and hide it.
float Wrap(Shape shape, const Affine& place) {
  bool isLow = LengthSquared(place.y) < LengthSquared(place.x) / 4;
  if (shape == Shape::Torus || (shape == Shape::Cylinder && isLow)) return 0.5f;
  return shape == Shape::HalfSphere ? 0.35f : 0.2f;
}

/// Where the plane that a shape stands on comes nearest.
Vec3 ToViewer(const Affine& place) {
  Vec3 upward = Normalized(place.y);
  return Normalized(Vec3(0, 0, -1) + upward * upward.z);
}

/// Only the nearer half of a ring shows; the other one is behind what it goes around.
void FitRing(Sticker& sticker) {
  const Affine& place = sticker.place;
  Vec3 upward = Normalized(place.y);
  if (std::abs(upward.z) > 0.8f) {
    sticker.stamp = Stamp::Ring;
    return FitRound(sticker);
  }
  FitUpright(sticker, 0.9f);
  sticker.half.y = 0.12f * glm::length(place.y);
  sticker.middle = Seen(place.at + ToViewer(place) * (0.38f * glm::length(place.z)));
}

/// Its rim is what ends it below.
void FitDome(Sticker& sticker) {
  sticker.stamp = Stamp::Dome;
  FitUpright(sticker, 1);
  float rise = std::clamp(ToViewer(sticker.place).y * glm::length(sticker.place.z) / 2, 0.0f, sticker.half.y / 2);
  sticker.middle.y += rise;
  sticker.half.y -= rise;
}

Sticker Look(const FigureModel::BodyPart& part, const Affine& place) {
  float reach = (std::abs(place.x.z) + std::abs(place.y.z) + std::abs(place.z.z)) * Wrap(part.shape, place);
  Sticker sticker{Seen(place.at), {}, 0, place.at.z - reach, part.shape, Stamp::Disc, &part, place};
  switch (part.shape) {
    case Shape::Sphere:
      FitRound(sticker);
      break;
    case Shape::Capsule:
      FitUpright(sticker, 0.5f);
      break;
    case Shape::Cone:
    case Shape::Wedge:
      sticker.stamp = Stamp::Peak;
      FitUpright(sticker, 1);
      break;
    case Shape::HalfSphere:
      FitDome(sticker);
      break;
    case Shape::Torus:
      FitRing(sticker);
      break;
    default:
      FitUpright(sticker, 1);
      break;
  }
  return sticker;
}

bool IsBoxy(const Sticker& sticker) {
  return sticker.shape == Shape::Box || sticker.shape == Shape::Torso || sticker.shape == Shape::Cylinder ||
         sticker.shape == Shape::Block || sticker.shape == Shape::Capsule ||
         (sticker.shape == Shape::Torus && sticker.stamp != Stamp::Ring);
}

float Rounding(const Sticker& sticker) {
  float least = std::min(sticker.half.x, sticker.half.y);
  if (sticker.shape == Shape::Block) return least * 0.15f;
  return sticker.shape == Shape::Box || sticker.shape == Shape::Cylinder ? least * 0.4f : least;
}

Color Times(Color a, Color b, float light) {
  return {std::min(a.r * b.r * light, 1.0f), std::min(a.g * b.g * light, 1.0f), std::min(a.b * b.b * light, 1.0f),
          a.a * b.a};
}

Color Unpacked(uint32_t color) {
  auto part = [color](int shift) { return float(color >> shift & 255) / 255; };
  return {part(0), part(8), part(16), part(24)};
}

class StickerPainter {
public:
  StickerPainter(const StickerLook& look, DrawList& list) : look(look), list(list), before(list.place) {}
  ~StickerPainter() { list.place = before; }

  void Paint(const Sticker& sticker, float grown, const Engine::Paint& paint) {
    Turn(sticker.middle, sticker.turn);
    Vec2 half = sticker.half + grown;
    Rect box{-half, half * 2.0f};
    if (IsBoxy(sticker)) {
      BoxLook shown;
      shown.fill = paint;
      shown.radius = Rounding(sticker) + grown;
      list.Box(box, shown);
    } else {
      ImageLook shown;
      shown.tint = paint;
      list.Image(box, StampTexture(), shown, StampRegion(sticker.stamp));
    }
  }

  /// Eyes look out of the front of a round head.
  void PaintFace(const Sticker& sticker) {
    if (sticker.part->look.face >= FaceTable::first) return PaintOwnFace(sticker);
    Face face = Face(sticker.part->look.face);
    Color dark = Times(Unpacked(sticker.part->look.accent), look.tint, 1);
    if (face == Face::OneEye) {
      Dot(sticker, {0, 0.02f}, Vec2(0.25f), Color());
      Dot(sticker, {0, 0.02f}, Vec2(0.13f), dark);
      return;
    }
    for (float side : {-1.0f, 1.0f}) {
      bool isSkull = face == Face::Skull;
      Dot(sticker, {0.17f * side, isSkull ? 0 : -0.05f}, isSkull ? Vec2(0.115f, 0.13f) : Vec2(0.077f, 0.115f),
          isSkull ? ink : dark);
      if (isSkull)
        Dot(sticker, {0.17f * side, 0}, Vec2(0.035f), dark);
      else
        Dot(sticker, {0.17f * side + 0.03f, 0}, Vec2(0.026f), Color());
      if (face == Face::Angry || face == Face::Evil) Brow(sticker, {0.17f, 0.06f}, {0.11f, 0.025f}, side, 0.5f, dark);
    }
  }

private:
  void PaintOwnFace(const Sticker& sticker) {
    const FaceRow& row = FaceTable::Row(sticker.part->look.face);
    const Color dark = Times(Unpacked(sticker.part->look.accent), look.tint, 1);
    const Color hair = Times({row.browsColor.r, row.browsColor.g, row.browsColor.b}, look.tint, 1);
    for (float side : {-1.0f, 1.0f}) {
      const float top = std::clamp(row.upperLid - (side > 0 ? row.squint : 0), 0.0f, row.eyesHalf.y);
      const float bottom = std::clamp(row.lowerLid, 0.0f, row.eyesHalf.y);
      const Vec2 middle(row.eyesAt.x * side, row.eyesAt.y + (top - bottom) / 2);
      const Vec2 half(row.eyesHalf.x, std::max((top + bottom) / 2, 0.02f));
      if (row.pupil < 1) Dot(sticker, middle, half, look.tint);
      Dot(sticker, middle, half * row.pupil, dark);
      Dot(sticker, middle + half * Vec2(0.3f, 0.4f) * row.pupil, Vec2(std::min(half.x, half.y) * 0.3f), look.tint);
      if (row.browsThick > 0)
        Brow(sticker, row.browsAt, {row.browsHalf + row.browsThick, row.browsThick}, side, row.browsTilt, hair);
    }
    if (row.mouthHalf > 0) Mouth(sticker, row);
  }
  /// From corner to corner in many small strokes, and the teeth in shorter ones.
  void Mouth(const Sticker& head, const FaceRow& row) {
    const Color lips = Times({0.4f, 0.1f, 0.15f}, look.tint, 1);
    constexpr int strokes = 12;
    auto draw = [&](float lip, float height, float width, Color color) {
      for (int i = 0; i <= strokes; ++i) {
        const float across = (float(i) / strokes * 2 - 1) * width, open = height * (1 - across * across) / 2;
        const Vec2 at(row.mouthHalf * across, row.mouthAt + row.smile * across * across - open);
        Dot(head, at, {row.mouthHalf / strokes + 0.015f, open + lip}, color);
      }
    };
    draw(0.016f, row.open, 1, lips);
    if (row.open > 0) draw(0, row.open * 0.45f, 0.85f, look.tint);
  }
  void Turn(Vec2 middle, float angle) {
    list.place = glm::rotate(glm::translate(before, Vec3(middle, 0)), angle, Vec3(0, 0, 1));
  }
  /// None when that side of the head is turned away.
  std::optional<Vec2> OnFront(const Sticker& head, Vec2 at) const {
    Vec3 local(at, std::sqrt(std::max(0.25f - glm::dot(at, at), 0.0f)));
    Vec3 outward = head.place.Direction(local);
    if (outward.z > 0) return std::nullopt;
    return Seen(head.place.Point(local));
  }
  float Size(const Sticker& head) const { return glm::length(head.place.y); }
  void Dot(const Sticker& head, Vec2 at, Vec2 half, Color color) {
    std::optional<Vec2> place = OnFront(head, at);
    if (!place) return;
    Turn(*place, 0);
    half *= Size(head);
    ImageLook shown;
    shown.tint = color;
    list.Image({-half, half * 2.0f}, StampTexture(), shown, StampRegion(Stamp::Disc));
  }
  /// `tilt` lifts its outer end.
  void Brow(const Sticker& head, Vec2 at, Vec2 half, float side, float tilt, Color color) {
    std::optional<Vec2> place = OnFront(head, {at.x * side, at.y});
    if (!place) return;
    half *= Size(head);
    Turn(*place, -side * tilt);  // the viewer sees its right side on the left
    BoxLook shown;
    shown.fill = color;
    shown.radius = half.y;
    list.Box({-half, half * 2.0f}, shown);
  }

  const StickerLook& look;
  DrawList& list;
  const Mat4 before;
};

}  // namespace

void DrawStickers(const FigureModel& model, const Stance& stance, const StickerLook& look, DrawList& list) {
  static std::vector<Sticker> stickers;
  stickers.clear();
  for (const FigureModel::BodyPart& part : model.Body())
    stickers.push_back(Look(part, stance.Joints()[size_t(part.joint)] * part.place));
  SortShort(stickers, [](const Sticker& a, const Sticker& b) { return a.depth > b.depth; });
  for (Stamp stamp : {Stamp::Disc, Stamp::Peak, Stamp::Dome, Stamp::Ring}) PaintStamp(stamp);

  StickerPainter painter(look, list);
  for (const Sticker& sticker : stickers) painter.Paint(sticker, look.outline, ink.Faded(look.tint.a));
  for (const Sticker& sticker : stickers) {
    Color color = Unpacked(sticker.part->look.color);
    painter.Paint(sticker, 0, {Times(color, look.tint, lighter), Times(color, look.tint, darker)});
    if (sticker.part->look.face) painter.PaintFace(sticker);
  }
}

}  // namespace Engine
