#pragma once
#include "engine/scenes/component.h"
#include "game/progression/event/carnival_catalogue.h"

namespace Engine {
class Bar;
class Button;
class Label;
class Panel;
class PanelLook;
}  // namespace Engine

namespace Varnholt {

class ItemRewardShowUI;

/// A quest of the seven-day event: how far it is, what it pays, and a button to claim it or to go and do it.
class ItemUIQuest7DayCarnival : public Component {
public:
  void SetData(const PlayerQuestCarnivalItem& data);
  void Claim();
  void Go();

  void OnStart() override;

private:
  void ShowState();
  void ShowPoints();

  Ref<Label> txtProgress, txtDescription;
  Ref<Bar> progress;
  Ref<Button> claimButton, goButton;
  Ref<Node> claimed;
  Ref<Panel> bg;
  Ref<PanelLook> bgNormal, bgCanClaim;
  Color normalColor, canClaimColor;  // of the description
  Ref<ItemRewardShowUI> itemRewardShowUI;
  Ref<Node> parentListReward;
  FIELDS(ItemUIQuest7DayCarnival, txtProgress, txtDescription, progress, claimButton, goButton, claimed, bg, bgNormal,
         bgCanClaim, normalColor, canClaimColor, itemRewardShowUI, parentListReward)

  PlayerQuestCarnivalItem dataQuest;
  QuestDayCarnivalItem questItem;
};

}  // namespace Varnholt
