/*
 * Paints the shapes by arithmetic and keeps them in the cells of one shared texture. PaintStamp
 * fills a cell once: PictureOf walks its pixels, takes alpha from Cover and the shade from Light,
 * and SetPart puts the result in place. Cover turns the edge distance from Distance into a soft
 * edge. StampRegion only computes where a cell lies, so until PaintStamp has run for a stamp its
 * cell is fully transparent.
 */
#include "engine/particles/stamps.h"

namespace Engine {

constexpr int side = 128, across = 5, down = 4;  // pixels of a stamp, stamps on the texture
// Dome has to stay the last stamp: one listed after it would index past `painted` and escape the
// check for room below.
constexpr int stampCount = int(Stamp::Dome) + 1;
static_assert(stampCount <= across * down);

// Each shape is described by the distance to its edge, negative inside, from -1 to 1 both ways with y upward.
namespace {

float Circle(Vec2 p, Vec2 middle, float radius) { return glm::length(p - middle) - radius; }
float Band(Vec2 p, float radius, float width) { return std::abs(glm::length(p) - radius) - width / 2; }

float Line(Vec2 p, Vec2 a, Vec2 b) {
  Vec2 along = b - a;
  // The clamp keeps the nearest point between `a` and `b`, which rounds the ends. The two must
  // differ, or this divides 0 by 0.
  return glm::length(p - a - along * std::clamp(glm::dot(p - a, along) / glm::dot(along, along), 0.0f, 1.0f));
}

float RoundBox(Vec2 p, Vec2 half, float round) {
  // Shrinking the box by `round` here and taking `round` off the distance at the end keeps the
  // outer size. For half 0.9, round 0.15 and the point (1, 0), `beyond.x` is 0.25 and the result
  // 0.1.
  Vec2 beyond = glm::abs(p) - half + round;
  return glm::length(glm::max(beyond, Vec2(0))) + std::min(std::max(beyond.x, beyond.y), 0.0f) - round;
}

/// Four points, hollow between them.
float Sparkle(Vec2 p) {
  // The signs go first, since a negative base with a fractional exponent gives NaN. An exponent
  // below 1 bends the sides inwards: the edge is at about 0.95 on an axis, but at (0.27, 0.27) on
  // the diagonal.
  p = glm::abs(p);
  return (std::pow(p.x, 0.55f) + std::pow(p.y, 0.55f) - 0.97f) * 0.5f;
}

float Puff(Vec2 p) {
  float edge = 2;
  for (auto [x, y, radius] : {std::tuple{0.0f, -0.1f, 0.62f},
                              {-0.42f, -0.22f, 0.44f},
                              {0.44f, -0.2f, 0.42f},
                              {-0.2f, 0.36f, 0.46f},
                              {0.3f, 0.32f, 0.42f}})
    edge = std::min(edge, Circle(p, {x, y}, radius));
  return edge;
}

/// Round below, pointed above; `lean` bends the tip.
float Drop(Vec2 p, float lean) {
  float height = std::clamp((p.y + 0.3f) / 1.2f, 0.0f, 1.0f);
  p.x -= lean * height * height;
  // At height 0 this equals the circle's radius of 0.58, so the sides and the round part meet
  // without a step; at height 1 it is 0.
  float width = 0.58f * (p.y < -0.3f ? 1 : std::pow(1 - height, 0.75f) * (1 + 0.35f * height));
  return p.y < -0.3f ? Circle(p, {0, -0.3f}, 0.58f) : (std::abs(p.x) - width) * 0.8f;
}

float Bolt(Vec2 p) {
  constexpr Vec2 corners[] = {{0.1f, 0.95f}, {-0.3f, 0.12f}, {0.22f, 0.2f}, {-0.12f, -0.95f}};
  float edge = 2;
  for (int i = 0; i < 3; ++i) edge = std::min(edge, Line(p, corners[i], corners[i + 1]));
  return edge - 0.11f * (1 - std::abs(p.y) * 0.8f);
}

float Heart(Vec2 p) {
  p = Vec2(std::abs(p.x), p.y + 0.1f) * 1.15f;
  float lobe = Circle(p, {0.42f, 0.4f}, 0.46f);
  float point = glm::dot(p - Vec2(0.42f, 0.4f), glm::normalize(Vec2(1, -0.92f))) - 0.46f;
  return p.y < 0.4f && p.x - p.y < 1.1f ? std::max(point, p.y - 0.5f) : lobe;
}

/// As a cone with a soft rim looks from the side.
float Peak(Vec2 p) {
  float height = std::clamp((p.y + 0.95f) / 1.9f, 0.0f, 1.0f);
  float width = height < 0.08f ? 0.9f + height : 0.98f * std::pow(1 - height, 0.85f);
  return std::max(std::abs(p.x) - width, std::abs(p.y) - 0.95f) * 0.8f;
}

/// The upper half of a ball, with a little below the middle.
float Dome(Vec2 p) { return std::max(Circle(p, Vec2(0), 0.97f), -0.12f - p.y); }

/// Two rings with a star of six points between them, and marks at the rim.
float MagicCircle(Vec2 p) {
  float edge = std::min(Band(p, 0.93f, 0.05f), Band(p, 0.76f, 0.03f));
  for (int i = 0; i < 6; ++i) {
    auto corner = [](int number) {
      float angle = float(number) * pi / 3;
      return Vec2(std::sin(angle), std::cos(angle));
    };
    // Joining each corner to the next but one draws two triangles. Corners past 5 need no
    // wrapping, since sine and cosine repeat: 7 is 1 again.
    edge = std::min(edge, Line(p, corner(i) * 0.76f, corner(i + 2) * 0.76f) - 0.016f);
    edge = std::min(edge, Circle(p, corner(i) * 0.845f, 0.045f));
  }
  return std::min(edge, Band(p, 0.3f, 0.03f));
}

float Distance(Stamp stamp, Vec2 p) {
  switch (stamp) {
    case Stamp::Disc:
      return Circle(p, Vec2(0), 0.95f);
    case Stamp::Ring:
      return Band(p, 0.82f, 0.2f);
    case Stamp::Star:
      return Sparkle(p);
    case Stamp::Streak:
      return (glm::length(p * Vec2(5, 1.05f)) - 1) / 5;
    case Stamp::Puff:
      return Puff(p);
    case Stamp::Flame:
      return Drop(p, 0.25f);
    case Stamp::Drop:
      return Drop(p, 0);
    case Stamp::Slash:
      // The larger of one distance and another negated cuts the second disc out of the first: at x
      // = 0 the crescent runs from y = 0.6 to 0.95.
      return std::max(Circle(p, Vec2(0), 0.95f), -Circle(p, {0, -0.34f}, 0.94f));
    case Stamp::Bolt:
      return Bolt(p);
    case Stamp::Leaf:
      return std::max(Circle(p, {-0.75f, 0}, 1.2f), Circle(p, {0.75f, 0}, 1.2f));
    case Stamp::Square:
      return RoundBox(p, Vec2(0.9f), 0.15f);
    case Stamp::Heart:
      return Heart(p);
    case Stamp::Circle:
      return MagicCircle(p);
    case Stamp::Shard:
      return (std::abs(p.x) * 2.2f + std::abs(p.y - 0.15f * (1 - std::abs(p.y))) - 0.95f) * 0.45f;
    case Stamp::Cross:
      return std::min(RoundBox(p, {0.28f, 0.9f}, 0.16f), RoundBox(p, {0.9f, 0.28f}, 0.16f));
    case Stamp::Peak:
      return Peak(p);
    case Stamp::Dome:
      return Dome(p);
    case Stamp::Glow:
      break;
  }
  return 0;
}

/// A little shade where light would not reach: white otherwise.
float Light(Stamp stamp, Vec2 p) {
  switch (stamp) {
    case Stamp::Puff:
      return Lerp(0.78f, 1, (p.y + 0.9f) / 0.9f);
    case Stamp::Shard:
    case Stamp::Leaf:
      return p.x < 0 ? 1 : 0.8f;
    default:
      return 1;
  }
}

float Cover(Stamp stamp, Vec2 p) {
  float away = std::min(glm::length(p), 1.0f);
  if (stamp == Stamp::Glow) return (1 - away) * (1 - away) * (1 + away * 0.6f);
  constexpr float soft = 2.5f / side;
  // Half covered on the edge itself. One unit is 62 pixels, so `soft` spreads the change over
  // about 1.2 pixels.
  return std::clamp(0.5f - Distance(stamp, p) / soft, 0.0f, 1.0f);
}

Image PictureOf(Stamp stamp) {
  Image image{Int2(side), std::vector<uint8_t>(size_t(side) * side * 4)};
  uint8_t* pixel = image.pixels.data();
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x, pixel += 4) {
      // Samples pixel centres, with the top row at the greatest y. Dividing by `side - 4` leaves
      // two pixels beyond -1 and 1 on each side, as a gap to the neighbouring stamps.
      Vec2 p = Vec2(float(2 * x + 1 - side), float(side - 2 * y - 1)) / float(side - 4);
      std::fill_n(pixel, 3, uint8_t(Light(stamp, p) * 255));
      pixel[3] = uint8_t(Cover(stamp, p) * 255 + 0.5f);
    }
  return image;
}

Texture& Sheet() {
  static Texture& sheet = *[] {
    auto* texture = new Texture;
    texture->shrinks = true;
    Int2 size(side * across, side * down);
    texture->Set({size, std::vector<uint8_t>(size_t(size.x) * size_t(size.y) * 4)});
    return texture;
  }();
  return sheet;
}

Int2 PlaceOf(Stamp stamp) { return Int2(int(stamp) % across, int(stamp) / across) * side; }

}  // namespace

const Texture& StampTexture() { return Sheet(); }

Rect StampRegion(Stamp stamp) {
  Vec2 size(1.0f / across, 1.0f / down);
  Int2 place = PlaceOf(stamp) / side;
  // Pixel rows count from the top, the region from the bottom: Flame, number 6, is in column 1 and
  // row 1, so its region starts at (0.2, 0.5).
  return {Vec2(float(place.x), float(down - 1 - place.y)) * size, size};
}

void PaintStamp(Stamp stamp) {
  static std::array<bool, stampCount> painted{};
  if (!std::exchange(painted[size_t(stamp)], true)) Sheet().SetPart(PlaceOf(stamp), PictureOf(stamp));
}

}  // namespace Engine
