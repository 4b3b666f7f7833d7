#pragma once
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

class BaseItem;

/// A field of pickups; it ends with the last of those that it lists.
class BonusGameState : public PVEGameState {
public:
  /// Listed, and still to be had.
  const std::vector<Ref<Node>>& ItemsLeft() const { return itemsLeft; }
  void ExportLevelDesign(MapLevelDesignDto& mapInfo) const override;

protected:
  void CollectInfoMap() override;
  Task<> InitState() override;
  void StartState() override;

private:
  void CheckListCleared(BaseItem& item);
  void ShowObjective() const;
  void PointToNearest() const;
  void EndStage();

  std::vector<Ref<Node>> listItems;  // pickups, or objects that have them below
  FIELDS(BonusGameState, listItems)
  METHODS(BonusGameState, EndStage)

  std::vector<Ref<Node>> itemsLeft;
  size_t itemsToCollect = 0;
};

}  // namespace Varnholt
