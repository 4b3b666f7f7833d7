#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Bar;
class Label;
}  // namespace Engine

namespace Varnholt {

/// The level that the player is climbing to, and how far it is. It is on the screen of the battle pass, and on the
/// button that leads there, where quest points fly.
class BattlePassProgressUI : public Component {
public:
  void SetProgress(int trophy);
  /// Open or locked.
  void CheckStats();

  void OnStart() override { CheckStats(); }
  void OnEnable() override;
  void OnDisable() override;

private:
  void ShowTrophies();

  // Only the bar and the level are everywhere.
  Ref<Label> txtSeason, txtProgress, txtLevel;
  Ref<Bar> imgProgress;
  Ref<Node> locked;
  Ref<Label> txtStageLocked;
  std::vector<Ref<Node>> listVfx;  // while it is open
  FIELDS(BattlePassProgressUI, txtSeason, txtProgress, txtLevel, imgProgress, locked, txtStageLocked, listVfx)
};

}  // namespace Varnholt
