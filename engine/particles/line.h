/// A band through given points: ropes, beams, routes, aims.
#pragma once
#include "engine/graphics/textures/texture.h"
#include "engine/scenes/node.h"

namespace Engine {

class Quads;

class Line : public Component {
public:
  /// In the space of its object, or of the world when it says so.
  const std::vector<Vec3>& Points() const { return points; }
  void SetPoints(std::vector<Vec3> places) { points = std::move(places); }
  void SetPoint(int number, Vec3 place);  // the line grows as far as needed
  float Width() const { return width; }
  void SetWidth(float metres) { width = endWidth = metres; }
  void SetColor(Color wanted) { color = endColor = wanted; }

  void OnEnable() override;
  void OnDisable() override;

  static void ShowAll(Quads& quads);

private:
  void Show(Quads& quads) const;

  std::vector<Vec3> points;
  bool inWorld = false;
  bool closes = false;  // back to its first point
  float width = 0.1f, endWidth = 0.1f;
  Color color, endColor;
  Ref<Texture> texture;
  float textureLength = 0;  // metres after which it repeats; 0: once along the whole line
  float textureSpeed = 0;   // metres per second along the line
  bool shines = false;
  FIELDS(Line, points, inWorld, closes, width, endWidth, color, endColor, texture, textureLength, textureSpeed, shines)
  METHODS(Line, SetWidth, SetColor)
};

}  // namespace Engine
