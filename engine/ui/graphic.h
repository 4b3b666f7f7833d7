/// Elements that show something, and what they share.
#pragma once
#include "engine/ui/draw.h"
#include "engine/ui/rectangle.h"

namespace Engine {

class Graphic : public Component {
public:
  /// What it is painted with, tinted by its colour.
  Paint GetPaint() const;
  /// White leaves its paint as it is.
  Color GetColor() const { return color; }
  void SetColor(Color color);
  float Alpha() const { return color.a; }
  void SetAlpha(float alpha) { SetColor({color.r, color.g, color.b, alpha}); }

  /// Whether a finger meets it, or reaches through to what lies behind. One with a control on its object always does.
  bool StopsTouches() const { return stopsTouches; }
  void SetStopsTouches(bool stops);

  /// Groups leave no gap for what has nothing to show.
  virtual bool TakesRoom() const { return true; }
  /// In its own units: its rectangle is `Box()`.
  virtual void Draw(DrawList& list) = 0;

  Rectangle& Area() const { return AreaOf(*node); }
  Rect Box() const { return Area().Box(); }

  void OnEnable() override;
  void OnDisable() override { Redraw(); }
  void OnEdited() override { Redraw(); }

protected:
  /// Something that it shows has changed.
  void Redraw();

  Paint paint;
  Color color;
  bool stopsTouches = false;
  FIELDS(Graphic, paint, color, stopsTouches)
  METHODS(Graphic, SetColor, SetAlpha)
};

/// Shows nothing and stops every touch: nothing behind it can be reached while it is active.
class Blocker : public Graphic {
public:
  Blocker() { stopsTouches = true; }
  void Draw(DrawList&) override {}
  FIELDS(Blocker)
};

/// Fades everything in it, and can keep fingers away from it.
class AlphaGroup : public Component {
public:
  float Alpha() const { return alpha; }
  void SetAlpha(float alpha);
  bool interactable = true;  // its controls answer
  bool stopsTouches = true;  // else fingers reach through all of it

  void OnEnable() override;
  void OnDisable() override;
  void OnEdited() override;

private:
  float alpha = 1;
  FIELDS(AlphaGroup, alpha, interactable, stopsTouches)
  METHODS(AlphaGroup, SetAlpha)
};

/// Cuts off what its children show outside of its rectangle; a finger does not reach them there either.
class Mask : public Component {
public:
  void OnEnable() override;
  void OnDisable() override;

  float radius = 0;  // of its corners
  Edges margin;      // left free along its edges
  Rect Opening() const;
  FIELDS(Mask, radius, margin)
};

}  // namespace Engine
