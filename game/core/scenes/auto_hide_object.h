#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Hides a while after it was shown.
class AutoHideObject : public Component {
public:
  void OnEnable() override;
  virtual void Hide() { node->SetActive(false); }

private:
  float timeToHide = 1;  // seconds
  FIELDS(AutoHideObject, timeToHide)
  METHODS(AutoHideObject, Hide)
};

}  // namespace Varnholt
