#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class TreeOccluder;

/// Reports the trees that stand in its volume, which lies between the squad and the camera.
class TreeChecker : public Component {
public:
  Ref<TreeOccluder> occluder;

  void OnFrame() override;
  void OnContactEnter(Collider& other) override { Report(other, true); }
  void OnContactExit(Collider& other) override { Report(other, false); }

private:
  void Report(const Collider& other, bool occluded) const;
  FIELDS(TreeChecker, occluder)
};

}  // namespace Varnholt
