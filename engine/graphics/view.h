/// What a camera sees from where it stands: the arithmetic between the world and the picture, without any drawing.
#pragma once
#include "engine/scenes/labels.h"

namespace Engine {

struct View {
  Vec3 eye{0};
  Quat turn{1, 0, 0, 0};
  bool isFlat = false;   // without perspective
  float angle = 35;      // from the bottom to the top of the picture, in degrees
  float halfHeight = 5;  // of what a flat view shows
  float near = 0.3f, far = 300;
  float standsBack = 0;  // farther than the usual lens would for the same picture; haze and shadows don't count that
  Vec2 pixels{540, 960};
  LayerMask layers = LayerMask::All();

  /// To be called after any change of the above.
  void Update();

  /// Pixels from the bottom left; z is the distance in front of the eye, negative behind it.
  Vec3 ToScreen(Vec3 point) const;
  /// Begins on the near plane.
  Ray ToRay(Vec2 pixel) const;
  /// The point `distance` in front of the eye that shows at this pixel.
  Vec3 ToWorld(Vec2 pixel, float distance) const;
  bool Sees(const Bounds& bounds) const;
  /// Height on the screen of something of this size, as a part of the whole picture's.
  float Share(Vec3 place, float size) const;

  const Mat4& ToClip() const { return toClip; }

private:
  Mat4 toClip{1}, toEye{1};
  std::array<Vec4, 6> sides{};  // planes that look inward
};

}  // namespace Engine
