/// How joints stand at a moment.
#pragma once
#include "engine/base/map.h"
#include "engine/reflection/type.h"

namespace Engine {

/// How far a joint is from its rest. Left ones are written as if they were right ones.
///
/// "20 0 -5" turns it, in degrees. Then, or instead, any of: `up`, `side`, `ahead` move it; `squash` makes it lower and
/// wider by that part, below zero higher and thinner; `scale`.
struct JointPose {
  Vec3 turn{0};
  Vec3 move{0};
  Vec3 scale{1};

  bool operator==(const JointPose&) const = default;
  JointPose Mirrored() const { return {{turn.x, -turn.y, -turn.z}, {-move.x, move.y, move.z}, scale}; }
};

template <>
struct TextForm<JointPose> {
  static std::string ToText(const JointPose& pose);
  static bool FromText(JointPose& pose, std::string_view text);
};

/// The poses of a clip by time, in seconds, with those joints that have a say at that moment.
using Poses = Map<float, Map<std::string, JointPose>>;

/// All moments of a clip, ready to be mixed.
class PoseTable {
public:
  struct Offset {
    Quat turn{1, 0, 0, 0};
    Vec3 move{0};
    Vec3 scale{1};
  };

  PoseTable() = default;
  /// With `mirrored`, `poses` fill the first half; the second one repeats it with the sides swapped.
  PoseTable(const Poses& poses, float length, bool loop, bool mirrored);

  /// As the clip names them: "arm" stands for "armRight" and "armLeft".
  const std::vector<std::string>& Joints() const { return joints; }
  /// One offset for each joint.
  void Sample(float time, Offset* offsets) const;

private:
  std::vector<std::string> joints;
  std::vector<Offset> frames;  // all joints of the first, all joints of the second...
  float framesPerSecond = 0;
  int lastFrame = 0;
};

}  // namespace Engine
