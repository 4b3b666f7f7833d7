#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Goes for good a while after it was shown, or as soon as it is hidden.
class AutoDestroyObject : public Component {
public:
  void OnEnable() override { After("End", timeToDestroy); }
  void OnDisable() override { End(); }

private:
  void End() { Destroy(node); }

  float timeToDestroy = 1;  // seconds
  FIELDS(AutoDestroyObject, timeToDestroy)
  METHODS(AutoDestroyObject, End)
};

}  // namespace Varnholt
