#pragma once
#include "game/core/singleton.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/progression/adventure/adventure_log_screen.h"

namespace Engine {
class Carousel;
}

namespace Varnholt {

class ItemLevelAdventureLogUIV2;
class ItemRewardBattle;

/// The adventure log as a book to leaf through: a card for each level, and below what the chosen one pays. It opens at
/// the first level that has something left to do, and goes on to the next one after each claim.
class UIAdventureLogManagerV2 : public FastSingleton<UIAdventureLogManagerV2, AdventureLogScreen> {
public:
  Task<> InitListLevel() override;
  void OnSelectionPageChangedEvent(int currentPage);
  void SetRewards(const AdventureLogLevelData& level);
  void SetButtonClaim(bool enable);
  void OnClickClaimBtn();
  Task<> ClaimReward();
  /// The nearer to the middle, the larger.
  float CalculateScale(const ItemLevelAdventureLogUIV2& card) const;

  void OnStart() override;

private:
  bool CanBeClaimed(const AdventureLogLevelData& level) const;
  /// One past the last when nothing is left to do.
  int FindStartPage() const;
  void GoOn();

  Ref<ItemLevelAdventureLogUIV2> itemLevel;  // a template
  Ref<Node> parentListLevel;
  std::vector<Ref<ItemRewardBattle>> itemRewards;
  Ref<Carousel> hss;
  Ref<Button> activeClaimBtn;
  Ref<Node> deactiveClaimBtn;          // in its place when there is nothing to claim
  Ref<Node> centerAnchor, leftAnchor;  // one card apart
  float sizeScale = 0.6f;              // of the smallest cards
  FIELDS(UIAdventureLogManagerV2, itemLevel, parentListLevel, itemRewards, hss, activeClaimBtn, deactiveClaimBtn,
         centerAnchor, leftAnchor, sizeScale)

  std::vector<Ref<ItemLevelAdventureLogUIV2>> hssList;
  std::vector<int> lst;  // the levels that have been claimed
  AdventureLogLevelData adventureLogSelected;
};

}  // namespace Varnholt
