/// Where the land ends and the sea begins, for the shader `water`.
#pragma once
#include "engine/scenes/component.h"

namespace Engine {

class Texture;
struct MeshData;

/// How far the middle of each cell of a grid lies off the land, row by row; below 0 on land.
struct ShoreDistances {
  Rect area;
  Int2 size{0};
  std::vector<float> distances;
};

class Shore : public Component {
public:
  /// What is land, seen from above: x and z. Areas that touch grow together.
  void SetLand(std::vector<Rect> areas);
  /// Land of any outline.
  void SetDistances(ShoreDistances distances);
  /// All of a mesh, placed in the world, that stands out of the water.
  void SetLand(const MeshData& mesh, float waterHeight);
  const std::vector<Rect>& Land() const { return land; }
  /// How far a place lies off the shore; below 0 on land.
  float Distance(Vec2 place) const;

  void OnEnable() override;
  void OnDisable() override;

private:
  void Draw();
  ShoreDistances MeasureAreas() const;

  std::vector<Rect> land;
  float round = 3;      // radius of the corners
  float wobble = 0.5f;  // how far the coast strays from straight lines
  FIELDS(Shore, land, round, wobble)

  ShoreDistances given;  // in place of the areas
  Ref<Texture> map;
};

}  // namespace Engine
