#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// What a raid adds to the HUD: a warning that neutral creeps are about to come, which counts down while it shows.
class PVPModeUI : public Component {
public:
  int countdownTime = 5;  // seconds

  void ToggleNeutralWarning(bool isOn) { neutralWarning->SetActive(isOn); }
  void OnEnable() override { StartRoutine(CountDown()); }

private:
  Routine CountDown();

  Ref<Node> neutralWarning;
  Ref<Label> warningText;
  FIELDS(PVPModeUI, neutralWarning, warningText, countdownTime)
};

}  // namespace Varnholt
