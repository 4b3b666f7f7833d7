#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ClipPlayer;
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class ItemRewardShowUI;
struct QuestPoint;

/// A milestone on the way of the day's points: the first one counts them, the others are chests. A chest tells what is
/// in it, unless it can be opened: that is done by the button beside.
class ItemUiQuestPoint : public Component {
public:
  void SetData(const QuestPoint& milestone, int index);
  void ShowDataClaimed();
  void HideReward();
  const Ref<Label>& Points() const { return txtQuestPoint; }

  void OnStart() override;

protected:
  virtual int CurrentPoints() const;
  virtual bool HasClaimed(int index) const;
  virtual bool CanClaim(int index) const;

private:
  void LoadReward(const QuestPoint& milestone);
  void ShowReward();

  Ref<Node> blockPoint, normalQuestPoint;  // the look of the first one, and of the others
  Ref<ImageView> iconPoint;
  Ref<Label> txtQuestPoint;
  Ref<Sprite> iconPointCanClaim, iconPointClaimed;
  Ref<ClipPlayer> canClaim;
  Ref<Node> reward;
  Ref<ItemRewardShowUI> itemRewardShowUI;
  Ref<Node> parentListReward;
  FIELDS(ItemUiQuestPoint, blockPoint, normalQuestPoint, iconPoint, txtQuestPoint, iconPointCanClaim, iconPointClaimed,
         canClaim, reward, itemRewardShowUI, parentListReward)
  METHODS(ItemUiQuestPoint, HideReward)
};

/// The same for the week.
class ItemUiQuestPointWeekly : public ItemUiQuestPoint {
protected:
  int CurrentPoints() const override;
  bool HasClaimed(int index) const override;
  bool CanClaim(int index) const override;

private:
  FIELDS(ItemUiQuestPointWeekly)
};

}  // namespace Varnholt
