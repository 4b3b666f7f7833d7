#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
class Button;
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class ItemRewardShowUI;
struct Quest7DayCarnivalPoint;

/// A milestone on the way to the big box. A tap tells what it pays. The first one is where the player's points are
/// counted, the last one is the big box.
class ItemUiQuest7DayCarnivalPoint : public Component {
public:
  /// `part` of the way lies before it.
  void SetData(const Quest7DayCarnivalPoint& questPoint, int pointIndex, float part);
  void ShowDataClaimed();
  const Ref<Label>& Text() const { return txtQuestPoint; }

  void OnStart() override;

private:
  void ShowState();
  void ShowCanClaim();
  void ShowReward();
  void HideReward();

  Ref<ImageView> blockPoint;  // the picture of the first and of the last one
  Ref<Node> normalQuestPoint, glow;
  Ref<ImageView> iconPoint;
  Ref<Sprite> iconPointCanClaim, iconPointClaimed;
  Ref<Label> txtQuestPoint;
  Ref<Animator> canClaim;
  Ref<Node> reward;  // what it pays, for a moment
  Ref<ItemRewardShowUI> itemRewardShowUI;
  Ref<Node> parentListReward;
  Ref<Button> btn;
  FIELDS(ItemUiQuest7DayCarnivalPoint, blockPoint, normalQuestPoint, glow, iconPoint, iconPointCanClaim,
         iconPointClaimed, txtQuestPoint, canClaim, reward, itemRewardShowUI, parentListReward, btn)
  METHODS(ItemUiQuest7DayCarnivalPoint, ShowCanClaim, HideReward)

  int index = 0;
};

}  // namespace Varnholt
