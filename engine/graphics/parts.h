/// Thousands of rounded parts, drawn with one call for each basic shape. Figures fill it anew every frame:
///
///   static const AtCollect figures([](Parts& parts) {
///     for (...) {
///       if (!parts.Begin(bounds, layer)) continue;   // nobody sees it
///       parts.Add(Shape::Sphere, {x, y, z, at, Pack(color)});
///     }
///   });
#pragma once
#include "engine/graphics/meshes/shapes.h"
#include "engine/graphics/view.h"

namespace Engine {

class Material;
class OutlineRenderer;
class Renderer;

/// Painted on the front of a part, where z points; made for spheres.
ENUM(Face, None, Friendly, Angry, Sad, Tired, Surprised, Evil, OneEye, Skull)

struct Part {
  Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1};  // where the sides of the shape's unit cube point, and how long they are
  Vec3 at{0};                               // its middle
  uint32_t color = ~0u;                     // packed, see Pack
  uint32_t accent = 0xff33191f;             // of eyes
  uint8_t face = 0;                         // a Face
  uint8_t rim = 200;                        // light at the edges
  uint8_t glow = 0;                         // shines by itself, without light and shadow
  uint8_t gloss = 0;                        // a small highlight, as on metal
  uint8_t hit = 0, poisoned = 0, frozen = 0;
  uint8_t opacity = 255;
};

/// What the parts of one thing have in common.
struct PartLook {
  const Material* material = nullptr;  // none: painted as everything solid is
  bool castsShadow = true;
  bool receivesShadow = true;
  const OutlineRenderer* outline = nullptr;

  bool operator==(const PartLook& other) const;
};

class Parts {
public:
  Parts();
  ~Parts();

  /// What follows belongs to one thing. False when no camera shows it and no shadow of it can be seen: skip it.
  bool Begin(const Bounds& bounds, Layer layer, const PartLook& look = {});
  /// Looks as the renderer says; false also when that is invisible.
  bool Begin(const Bounds& bounds, const Renderer& renderer);
  void Add(Shape shape, const Part& part) {
    float size = LengthSquared(part.x) + LengthSquared(part.y) + LengthSquared(part.z);
    if (size < limits[4]) return;  // less than a pixel
    int step = (size < limits[0]) + (size < limits[1]) + (size < limits[2]) + (size < limits[3]);
    int shinesThrough = part.opacity < 255 || worn.opacity < 255, hasFace = part.face || part.gloss;
    std::vector<Part>& list = lists[((shinesThrough * 2 + hasFace) * shapeCount + int(shape)) * detailSteps + step];
    list.push_back(part);
    if (isWorn) Wear(list.back());
  }

  void Clear() { used = 0; }

  struct Batch;

private:
  friend class PartPainter;
  void Wear(Part& part) const;
  void ReadWorn(const Renderer& renderer);
  void ChooseDetail(const Bounds& bounds, uint32_t seenBy);

  std::vector<Part>* lists = nullptr;    // of the batch that was begun last
  static constexpr int detailSteps = 5;  // the last is too small for a shadow
  std::array<float, 5> limits{};         // sizes below which the next step will do
  Part worn;                             // what the renderer's material says of hits, poison, frost and opacity
  bool isWorn = false;
  std::vector<std::unique_ptr<Batch>> batches;
  size_t used = 0;
};

}  // namespace Engine
