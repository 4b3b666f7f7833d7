/// Where the land ends and the sea begins, for all that paint one of them: shaders ground and water.
#pragma once
#include "engine/scenes/component.h"

namespace Engine {

class Texture;

class Shore : public Component {
public:
  /// What is land, seen from above: x and z. Areas that touch grow together.
  void SetLand(std::vector<Rect> areas);
  const std::vector<Rect>& Land() const { return land; }
  /// How far a place lies off the shore; below 0 on land.
  float Distance(Vec2 place) const;

  void OnEnable() override;
  void OnDisable() override;

private:
  void Draw();

  std::vector<Rect> land;
  float round = 3;      // radius of the corners
  float wobble = 0.5f;  // how far the coast strays from straight lines
  FIELDS(Shore, land, round, wobble)

  Ref<Texture> map;
};

}  // namespace Engine
