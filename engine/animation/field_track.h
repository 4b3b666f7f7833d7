/// Fields that change along a clip. A path names a field as templates do: child, component, field.
///
///   Window.scale: { 0: 0.6, 0.2: 1.08, 0.25: 1 }
///   Row/Icon.Image.color: { 0: white, 0.4: "#ffffff00" }
///   Lid.active: { 0: yes, 0.3: no }
///
/// Without a child it is the object's own. `place`, `turn`, `scale` and `active` belong to the object, everything else
/// to a component; one that has an operation SetColor gets the colour through it. Numbers, vectors and colours change
/// smoothly and stay at their last value, everything else jumps.
#pragma once
#include "engine/animation/smooth_line.h"
#include "engine/data/value.h"
#include "engine/scenes/node.h"

namespace Engine {

using FieldKeys = Map<float, Value>;

/// One path of a clip, bound to the object it is played on.
class FieldTrack {
public:
  struct Target;
  /// Throws DataError when the object has nothing of that name, or when a value does not fit.
  FieldTrack(Node& root, const std::string& path, const FieldKeys& keys);
  ~FieldTrack();
  FieldTrack(FieldTrack&&) noexcept;
  /// Smooth values go that part of the way from where they are. Nothing happens once its target is gone.
  void Show(float time, float share = 1);

private:
  struct Jump;

  std::unique_ptr<Target> target;
  std::vector<SmoothLine> lines;  // one for each number of a value that changes smoothly
  std::vector<Jump> jumps;
};

}  // namespace Engine
