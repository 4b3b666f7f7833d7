#include "engine/graphics/painters/shore.h"

#include "engine/graphics/gl.h"
#include "engine/graphics/parameters.h"

namespace Engine {

constexpr float cell = 0.5f;  // of the map, in world units
constexpr float around = 12;  // how far out to sea it reaches; beyond all is deep

/// Distances instead of colours.
class ShoreMap : public Texture {
public:
  void SetDistances(Int2 newSize, std::vector<float> newDistances) {
    size = newSize, distances = std::move(newDistances);
    context = 0;
  }
  unsigned Number() const override {
    if (context == Gpu::Context()) return number;
    context = Gpu::Context();
    glGenTextures(1, &number);
    Gpu::BindTexture(Gpu::uploadSlot, number);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R16F, size.x, size.y, 0, GL_RED, GL_FLOAT, distances.data());
    for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
      glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
    return number;
  }
  FIELDS(ShoreMap)

private:
  std::vector<float> distances;
  mutable unsigned number = 0;
  mutable int context = 0;
};

static const Parameter mapName("_ShoreMap"), areaName("_ShoreArea");

/// The nearer of two, with a round bay where both are near.
static float Joined(float a, float b) {
  constexpr float bay = 4;
  float both = std::max(bay - std::abs(a - b), 0.0f) / bay;
  return std::min(a, b) - both * both * bay / 4;
}

float Shore::Distance(Vec2 place) const {
  float nearest = 2 * around;
  for (const Rect& area : land) {
    Vec2 out = glm::abs(place - area.Center()) - area.size * 0.5f + round;
    nearest = Joined(nearest, glm::length(glm::max(out, 0.0f)) + std::min(std::max(out.x, out.y), 0.0f) - round);
  }
  return nearest + std::sin(place.x * 0.53f + 0.4f) * std::sin(place.y * 0.47f) * wobble;
}

void Shore::SetLand(std::vector<Rect> areas) {
  land = std::move(areas);
  if (IsActive()) Draw();
}

void Shore::Draw() {
  if (land.empty()) return;
  Rect all = land[0];
  for (const Rect& area : land) {
    Vec2 end = glm::max(all.Max(), area.Max());
    all.min = glm::min(all.min, area.min), all.size = end - all.min;
  }
  all = all.Inset(-around);
  Int2 size = glm::ceil(all.size / cell);
  std::vector<float> distances;
  distances.reserve(size_t(size.x) * size_t(size.y));
  for (int y = 0; y < size.y; ++y)
    for (int x = 0; x < size.x; ++x) distances.push_back(Distance(all.min + (Vec2(x, y) + 0.5f) * cell));
  auto* drawn = NewAsset<ShoreMap>();
  drawn->SetDistances(size, std::move(distances));
  map = drawn;
  GlobalValues().SetTexture(mapName, drawn);
  GlobalValues().SetVector(areaName, Vec4(all.min, 1.0f / (Vec2(size) * cell)));
}

void Shore::OnEnable() { Draw(); }

void Shore::OnDisable() {
  if (GlobalValues().Find(mapName)->texture == map.Get()) GlobalValues().SetVector(areaName, Vec4(0));
}

}  // namespace Engine
