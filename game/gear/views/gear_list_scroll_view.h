#pragma once
#include "engine/events/event.h"
#include "engine/scenes/component.h"
#include "game/data/gear/gear_data.h"

#include <set>

namespace Engine {
class Button;
}

namespace Varnholt {

class GearItemUI;
class GearListScrollViewAutoPickBtn;
class GearSlotFilterBtn;
class GridGearItemContext;
class GridGearItemUI;
struct GearItemOptions;

/// By what a list of gear is ordered, best first. The other two leave it as it came.
ENUM(TypeSortGear, Quality, Power, Level, Type)
/// How the host of a list has marked a piece: not, as picked, or as one that can't be picked now.
ENUM(GearItemUIStatus, None, Toggle, Block)

/// What the host of a gear list wants of it.
struct GearListOptions {
  bool showSortBtn = true, hideUpgradeTag = false, hideIconHero = false, hideNoti = true, hideBlackSmith = false;
  std::function<void(const std::shared_ptr<GearData>&)> onGearSelected;
  std::function<void(const std::set<GameRarity>&)> onFilterRarities;
  std::function<void(GearType)> onFilterSlot;
  std::function<bool(const GearData&)> isShouldShowGear;  // all, without one
  std::optional<std::set<GameRarity>> currentRarityFilter;
};

/// The player's gear as a grid that scrolls, by slot and rarity: the one list that all gear screens show.
class GearListScrollView : public Component {
public:
  /// Once, by the host as it wakes. Only lists without upgrade tags can be filtered by rarity.
  void Setup(GearListOptions options);
  /// Builds the list anew.
  void InitListGear();
  void OnSlotFilter(GearType slot);
  void SortBy(TypeSortGear order);
  /// Takes it out of the list, or back in.
  void OnFilterRarity(GameRarity rarity);
  /// Takes it in, if it was out.
  void ShowRarity(GameRarity rarity);
  GearType CurrentSlotFilter() const { return currentSlotFilter; }
  /// Whether it lists what there is now.
  bool Loaded() const { return loaded && !isOld; }
  bool Initialized() const { return initialized; }

  // ---- marks; gear goes by its unique id
  void ShowToggleGear(int uniqueId) { Mark(uniqueId, GearItemUIStatus::Toggle); }
  void HideToggleGear(int uniqueId) { Mark(uniqueId, GearItemUIStatus::None); }
  void ShowBlockGear(int uniqueId) { Mark(uniqueId, GearItemUIStatus::Block); }
  void ResetStatus();
  void Close() { ResetStatus(); }

  /// The cell that shows it; none while it can't be seen.
  GearItemUI* GetGearItemUI(int uniqueId) const;
  /// What is listed, in its order, without gear that has just gone.
  const GearList& GetAllGearItemUI();

  // ---- for its cells
  GearItemOptions CellOptions();
  GearItemUIStatus FetchStatus(int uniqueId) const;
  bool FetchMergeStatus(int uniqueId) const;

  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  GearList Listed() const;
  void Mark(int uniqueId, GearItemUIStatus status);
  std::vector<GridGearItemUI*> VisibleCells() const;
  void ShowSlotFilter();
  void ShowRarityFilter();
  void BuildSoon() { isOld = true; }
  void ToTop();

  Ref<GridGearItemContext> gridGearItemContext;
  TypeSortGear typeSortGear = TypeSortGear::Quality;
  Ref<Button> btnSortByLevel, btnSortByRarity;  // each names the order that it ends
  Ref<Button> btnSelectByRarity;
  Ref<Node> rarityFilterPanel;
  Map<GameRarity, Ref<GearListScrollViewAutoPickBtn>> rarityFilterBtns;
  Ref<Button> btnScrap;
  std::vector<Ref<GearSlotFilterBtn>> slotFilterBtns;
  GearType currentSlotFilter = GearType::All;
  FIELDS(GearListScrollView, gridGearItemContext, typeSortGear, btnSortByLevel, btnSortByRarity, btnSelectByRarity,
         rarityFilterPanel, rarityFilterBtns, btnScrap, slotFilterBtns, currentSlotFilter)

  GearListOptions options;
  std::set<GameRarity> currentFilterRarities{GameRarity::Common, GameRarity::Rare, GameRarity::Epic,
                                             GameRarity::Legendary, GameRarity::Mythic};
  std::unordered_map<int, GearItemUIStatus> gearStatuses;
  GearList tempList;
  bool loaded = false, initialized = false, isOld = false, areMarksOld = false;
};

}  // namespace Varnholt
