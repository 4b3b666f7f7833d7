#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Logs how its life begins.
class TestBehaviour : public Component {
public:
  void OnWake() override;
  void OnEnable() override;
  void OnStart() override;
  FIELDS(TestBehaviour)
};

/// Does nothing: an object with a component.
class Test : public Component {
  FIELDS(Test)
};

}  // namespace Varnholt
