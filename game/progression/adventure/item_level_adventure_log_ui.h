#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/progression/adventure/adventure_log_data.h"

namespace Engine {
class Label;
class Panel;
class PanelLook;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

class ItemRewardAdventureLog;

/// A level of the log: the island that had to be conquered, and what that pays. A tap anywhere on it claims that.
class ItemLevelAdventureLogUI : public Component {
public:
  void SetData(const std::vector<int>& claimed, const AdventureLogLevelData& data);
  Task<> ClaimReward();
  /// As it is; while the player hasn't seen yet how far they have come, it shows as locked.
  void ShowTut();
  void ShowBlock();
  void SetInSight(bool isInSight);

  void OnStart() override;

private:
  void FillRewards();
  void AddReward(const std::string& feature, const std::optional<GameResource>& reward, bool isLargest);
  void ShowButton(bool isOpen);

  Ref<ItemRewardAdventureLog> itemReward, smallReward;  // templates
  Ref<Node> parentListRw, besideLargest;                // the largest reward, and a column of all others
  Ref<Label> txtMedal, txtPlace;
  Ref<Rectangle> page, island;      // side by side; every other level has them the other way round
  Ref<Panel> pagePanel, ribbon;     // grey while the level is locked
  Ref<PanelLook> pageOfGreatPrize;  // where there is a hero or a feature
  std::vector<Ref<Node>> callsForClaim;
  FIELDS(ItemLevelAdventureLogUI, itemReward, smallReward, parentListRw, besideLargest, txtMedal, txtPlace, page,
         island, pagePanel, ribbon, pageOfGreatPrize, callsForClaim)

  AdventureLogLevelData cacheData;
  std::vector<Ref<ItemRewardAdventureLog>> itemsInited;
  bool canClaim = false, hasClaim = false;  // it is passed; it has been claimed
  Ref<Node> picture;                        // of the island, once it was in sight
};

}  // namespace Varnholt
