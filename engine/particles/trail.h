/// A band behind a moving object that fades with time: swords, arrows, dashes.
#pragma once
#include "engine/data/curve.h"
#include "engine/scenes/node.h"

namespace Engine {

class Quads;

class Trail : public Component {
public:
  /// Off, it draws no further; what is there fades.
  void SetOn(bool on);
  bool IsOn() const { return isOn; }
  float Width() const { return width; }
  void SetWidth(float metres) { width = metres; }
  float FadeTime() const { return fadeTime; }
  void Clear() { points.clear(); }

  void OnEnable() override;
  void OnLate() override;
  void OnDisable() override;

  static void ShowAll(Quads& quads);

private:
  void Show(Quads& quads) const;

  bool isOn = true;
  float width = 0.3f, fadeTime = 0.3f;
  float step = 0.08f;  // metres between two points
  bool isPointed = true;
  bool shines = false;
  Color color;
  Gradient colors;  // from the object to the end, on top of `color`
  FIELDS(Trail, isOn, width, fadeTime, step, isPointed, shines, color, colors)
  METHODS(Trail, SetOn, SetWidth, Clear)

  struct Point {
    Vec3 at;
    float age;
  };
  std::vector<Point> points;  // the oldest first
};

}  // namespace Engine
