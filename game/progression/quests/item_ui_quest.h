#pragma once
#include "engine/ui/draw.h"
#include "game/progression/quests/quest_controller.h"

namespace Engine {
class Bar;
class Button;
class ImageView;
class Label;
class Panel;
class PanelLook;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// A quest's line: what to do, how far it is, and the way there; or what it brings, once it is done.
class ItemUIQuest : public Component {
public:
  void SetData(const PlayerQuestItem& quest);
  void Claim();
  void Go();

  void OnStart() override;

private:
  void ShowState();

  Ref<Label> txtScore, txtProgress, txtDescription;
  Ref<Bar> sliderProgress;
  Ref<Button> claimButton, goButton;
  Ref<Node> claimed, vfxCanClaim;
  Ref<Panel> bg;
  Ref<PanelLook> bgNormal, bgCanClaim;
  Color normalColor, canClaimColor;  // of the description
  Ref<ImageView> picture;
  Map<QuestType, Ref<Sprite>> pictures;
  FIELDS(ItemUIQuest, txtScore, txtProgress, txtDescription, sliderProgress, claimButton, goButton, claimed,
         vfxCanClaim, bg, bgNormal, bgCanClaim, normalColor, canClaimColor, picture, pictures)

  PlayerQuestItem dataQuest;
  QuestItem questItem;
};

}  // namespace Varnholt
