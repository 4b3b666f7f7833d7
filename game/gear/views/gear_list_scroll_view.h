#pragma once
#include "engine/events/event.h"
#include "engine/scenes/component.h"
#include "game/data/gear/gear_data.h"

#include <set>

namespace Varnholt {

class GearItemUI;

/// By what a list of gear is ordered, best first.
ENUM(TypeSortGear, Quality, Power, Level, Type)
/// How the host of a list has marked a piece: not, as picked, or as one that can't be picked now.
ENUM(GearItemUIStatus, None, Toggle, Block)

/// What the host of a gear list wants of it.
struct GearListOptions {
  bool showSortBtn = true, hideUpgradeTag = false, hideIconHero = false, hideNoti = true, hideBlackSmith = false;
  std::function<void(const std::shared_ptr<GearData>&)> onGearSelected;
  std::function<void(const std::set<GameRarity>&)> onFilterRarities;
  std::function<bool(const GearData&)> isShouldShowGear;  // all, without one
  std::optional<std::set<GameRarity>> currentRarityFilter;
};

/// The player's gear as a grid that scrolls, by slot and rarity: the one list that all gear screens show.
class GearListScrollView : public Component {
public:
  /// Once, by the host as it wakes.
  void Setup(GearListOptions options);
  /// Builds the list anew.
  void InitListGear();
  void OnSlotFilter(GearType slot);
  GearType CurrentSlotFilter() const { return currentSlotFilter; }
  bool Loaded() const { return loaded; }
  bool Initialized() const { return initialized; }

  // ---- marks; gear goes by its unique id
  void ShowToggleGear(int uniqueId);
  void HideToggleGear(int uniqueId);
  void ShowBlockGear(int uniqueId);
  void ResetStatus();
  void Close();

  /// The cell that shows it; none while it can't be seen.
  GearItemUI* GetGearItemUI(int uniqueId) const;
  /// What is listed, in its order.
  const GearList& GetAllGearItemUI() const { return tempList; }

private:
  FIELDS(GearListScrollView)

  GearType currentSlotFilter = GearType::All;
  GearList tempList;
  bool loaded = false, initialized = false;
};

}  // namespace Varnholt
