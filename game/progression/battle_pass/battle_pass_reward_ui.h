#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class ItemRewardShowUI;
struct BattlePassMilestoneData;

/// A reward of the battle pass: locked, waiting for a tap, or claimed.
class BattlePassRewardUI : public Component {
public:
  void SetData(const BattlePassMilestoneData& data, bool isFree);
  void UpdateUI(bool isPass, bool hasClaimed);
  /// On the first visit ever a hand points at it.
  void CheckTut();

  void OnStart() override;

private:
  Task<> Claim();

  Ref<ItemRewardShowUI> item;
  std::vector<Ref<Node>> locked, claim;
  Ref<Node> tick;
  FIELDS(BattlePassRewardUI, item, locked, claim, tick)

  int level = 0;
  bool isFree = true;
};

}  // namespace Varnholt
