/// What is gathered for a frame: shared by the files that fill and draw it.
#pragma once
#include "engine/graphics/picture.h"

namespace Engine {

/// One bit for each camera, and one for the shadows.
using SeenBy = uint32_t;
constexpr SeenBy byShadows = 1u << 31;
constexpr size_t mostShots = 31;

/// Where in a picture things are: for each row the stretch from the first to the last one, as shares of its width.
class PictureRows {
public:
  static constexpr int count = 24;
  void Clear() { stretches.fill({1, 0}); }
  void Add(const View& view, const Bounds& bounds);
  const Vec2& operator[](int row) const { return stretches[size_t(row)]; }  // from the lowest up

private:
  std::array<Vec2, count> stretches{};
};

/// The views of the frame that is being gathered.
struct Onlookers {
  std::span<const CameraShot> shots;
  const View* shadows = nullptr;  // from the sun; none without shadows
  float coarseness = 1;
  float crowding = 1;  // above 1: there are so many figures that small shapes get fewer corners
  int traced = -1;     // the shot whose things are written down here
  PictureRows trace;

  SeenBy WhoSees(const Bounds& bounds, Layer layer, bool castsShadow);
};
extern Onlookers onlookers;

/// Each once, and only those that are on.
void AddOutline(const OutlineRenderer* outline, std::vector<const OutlineRenderer*>& to);

struct Parts::Batch {
  SeenBy seenBy = 0;
  PartLook look;
  Vec3 at{0};  // of the first thing in it
  // By shape and detail: solid ones, solid ones with faces, and the same of those that shine through.
  static constexpr size_t kindsOfList = size_t(shapeCount) * detailSteps;
  using Lists = std::array<std::vector<Part>, 4 * kindsOfList>;
  Lists lists;
  std::array<size_t, std::tuple_size_v<Lists>> offsets{};  // in the buffer of this frame
};

struct Quads::Batch {
  SeenBy seenBy = 0;
  QuadLook look;
  struct Corner {
    Vec3 at;
    Vec2 side;  // in the camera's plane, or how far to the side of `along`
    Vec3 along;
    Vec2 uv;
    uint32_t color;
  };
  std::vector<Corner> corners;  // four to a quad
  size_t first = 0;             // in the buffer of this frame
};

}  // namespace Engine
