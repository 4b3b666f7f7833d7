#pragma once
#include "game/core/singleton.h"
#include "game/data/gear/gear_data.h"

#include <set>

namespace Varnholt {

class GearListScrollView;
class PopupGearChange;

/// What both tabs of the blacksmith have in common: the list from which gear is picked, whose rarities are remembered,
/// and what is seen while he works.
class BlacksmithTab : public SingleInstance {
public:
  void OnDisable() override { HideEffect(); }

protected:
  /// Runs `onYes` at once for gear that nobody wears, and else when the player agrees.
  void AskIfWorn(const GearData& gear, const char* question, std::function<void()> onYes);
  void ShowEffect();

  static std::set<GameRarity> SavedRarities(const char* key);
  static void SaveRarities(const char* key, const std::set<GameRarity>& rarities);

  Ref<GearListScrollView> gearListScrollView;
  Ref<Node> vfxContainer;
  Ref<PopupGearChange> popupGearChange;
  FIELDS(BlacksmithTab, gearListScrollView, vfxContainer, popupGearChange)
  METHODS(BlacksmithTab, HideEffect)

private:
  void HideEffect();
};

}  // namespace Varnholt
