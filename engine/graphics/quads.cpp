/*
 * Sorts the quads and ribbons of a frame into batches, one for each pair of onlookers and look.
 * Begin picks the batch, and Add and AddRibbon append corners to it, so they may only follow a
 * Begin that returned true: after false, the earlier choice still stands.
 */
#include "engine/graphics/quads.h"

#include "engine/graphics/painters/batches.h"

namespace Engine {

Quads::Quads() = default;
Quads::~Quads() = default;

bool Quads::Begin(const QuadLook& look, const Bounds& bounds, Layer layer) {
  SeenBy seenBy = onlookers.WhoSees(bounds, layer, false);
  if (!seenBy) return false;
  for (size_t i = 0; i < used; ++i)
    if (batches[i]->seenBy == seenBy && batches[i]->look == look) {
      batch = batches[i].get();
      return true;
    }
  // Clear only resets the count, so batches of earlier frames are taken up again before new ones
  // are made.
  if (used == batches.size()) batches.push_back(std::make_unique<Batch>());
  batch = batches[used++].get();
  batch->seenBy = seenBy, batch->look = look;
  batch->corners.clear();
  return true;
}

void Quads::Add(const Quad& quad) {
  uint32_t color = Pack(quad.color);
  for (Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(-1, 1), Vec2(1, 1)}) {
    Vec3 offset = quad.x * corner.x + quad.y * corner.y;
    Vec2 uv = quad.region.min + quad.region.size * (corner * 0.5f + 0.5f);
    // When it faces the camera, all four corners keep the middle and carry their offset apart,
    // without its z.
    if (quad.facesCamera)
      batch->corners.push_back({quad.at, Vec2(offset), Vec3(0), uv, color});
    else
      batch->corners.push_back({quad.at + offset, Vec2(0), Vec3(0), uv, color});
  }
}

void Quads::AddRibbon(std::span<const RibbonPoint> points) {
  auto add = [&](size_t i) {
    const RibbonPoint& point = points[i];
    Vec3 along = Normalized(points[std::min(i + 1, points.size() - 1)].at - points[i > 0 ? i - 1 : 0].at);
    uint32_t color = Pack(point.color);
    for (float side : {-0.5f, 0.5f})
      batch->corners.push_back({point.at, {side * point.width, 0}, along, {point.along, side + 0.5f}, color});
  };
  // Each stretch brings its own four corners, so inner points go in twice: 3 points give 8
  // corners, fewer than 2 give none.
  for (size_t i = 0; i + 1 < points.size(); ++i) add(i), add(i + 1);
}

}  // namespace Engine
