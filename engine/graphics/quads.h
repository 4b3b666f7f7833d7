/// Textured quads and ribbons in the world: particles, trails, lines, marks on the ground. Filled anew every frame:
///
///   static const AtCollect sparks([](Quads& quads) {
///     if (!quads.Begin({.texture = spark, .blend = Blend::Add}, bounds, layer)) return;
///     quads.Add({.at = place, .x = {0.2f, 0, 0}, .y = {0, 0.2f, 0}, .facesCamera = true, .color = color});
///   });
#pragma once
#include "engine/graphics/shader.h"
#include "engine/graphics/view.h"

namespace Engine {

class Texture;

struct QuadLook {
  const Texture* texture = nullptr;  // none is white
  Blend blend = Blend::Alpha;
  bool throughWalls = false;  // also shows where something stands in front of it
  int order = 0;              // marks on the ground below 0, smoke at 0, lights above

  bool operator==(const QuadLook&) const = default;
};

struct Quad {
  Vec3 at{0};                         // its middle
  Vec3 x{0.5f, 0, 0}, y{0, 0.5f, 0};  // from the middle to the right and to the upper edge
  bool facesCamera = false;           // then x and y are meant as the camera sees them
  Color color;
  Rect region{Vec2(0), Vec2(1)};  // of the texture, from its bottom left
};

struct RibbonPoint {
  Vec3 at{0};
  float width = 0.1f;
  Color color;
  float along = 0;  // of the texture
};

class Quads {
public:
  Quads();
  ~Quads();

  /// What follows looks like this. False when no camera shows it: skip it.
  bool Begin(const QuadLook& look, const Bounds& bounds, Layer layer);
  void Add(const Quad& quad);
  /// A band through all points that always shows its flat side to the camera.
  void AddRibbon(std::span<const RibbonPoint> points);

  void Clear() { used = 0; }

  struct Batch;

private:
  friend class QuadPainter;
  Batch* batch = nullptr;
  std::vector<std::unique_ptr<Batch>> batches;
  size_t used = 0;
};

}  // namespace Engine
