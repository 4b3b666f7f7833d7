/// Keeps its object on a joint of the figure above it: weapons, effects, names.
#pragma once
#include "engine/figures/figure.h"

namespace Engine {

class OnJoint : public Component {
public:
  void SetJoint(const std::string& name) { joint = name; }
  void OnEnable() override;
  void OnLate() override;

private:
  std::string joint;  // "handRight"; without one the figure's own place
  Vec3 place{0};      // beside it
  bool turns = true;  // with it
  FIELDS(OnJoint, joint, place, turns)
  METHODS(OnJoint, SetJoint)

  Ref<Figure> figure;
};

}  // namespace Engine
