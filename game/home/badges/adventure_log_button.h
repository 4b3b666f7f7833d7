#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Bar;
class Label;
}  // namespace Engine

namespace Varnholt {

/// How far the player's medals reach toward the next level of the adventure log.
class AdventureLogButton : public Component {
public:
  /// What the next level takes; -1 after the last.
  static int GetCountCurrentAdvPoint();

  void OnStart() override;

private:
  void ShowProgress();

  Ref<Bar> sliderLevel;
  Ref<Label> txtValue;
  FIELDS(AdventureLogButton, sliderLevel, txtValue)
};

}  // namespace Varnholt
