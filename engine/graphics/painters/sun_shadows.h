/// The world as the sun sees it: what lies behind something there is in its shadow.
#pragma once
#include "engine/graphics/gl.h"
#include "engine/graphics/view.h"

namespace Engine {

class SunShadows {
public:
  /// The sun looks at the ground that `view` shows.
  void Aim(const View& view, int size);
  const View& FromSun() const { return fromSun; }
  bool AreOn() const { return size > 0; }
  /// All drawing goes there until End.
  void Begin();
  void End();
  GLuint Texture() const { return texture; }

private:
  void Prepare(int newSize);

  View fromSun;
  GLuint texture = 0, frame = 0;
  int size = 0, context = 0;
};

}  // namespace Engine
