#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Lets the home screen draw a line around its object.
class OutlineCamRegister : public Component {
public:
  void OnEnable() override { Register(); }
  void OnStart() override;
  void OnDisable() override;

private:
  void Register();
  FIELDS(OutlineCamRegister)
  METHODS(OutlineCamRegister, Register)
};

}  // namespace Varnholt
