#pragma once
#include "engine/events/callback.h"
#include "game/battle/offer/card_face.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class ChooseSkillPopup;

/// A card that is dealt whenever it is shown, and that a tap gives to the squad.
class BattleCardUI : public CardFace {
public:
  /// Without a popup nothing keeps it from being taken.
  void SetSkillData(const Ref<BaseCard>& card, ChooseSkillPopup* popup);
  void OnChooseSkill(bool isTakeAll);
  /// Runs whenever a card that was taken has gone.
  void AddOnChooseSkillCallbackAction(Callback<> action) { OnChooseSkillCallback.push_back(std::move(action)); }
  /// Not while it waits to be dealt: no finger meets it then.
  bool IsInSight() const;
  /// Another one was taken.
  void FadeOut();
  /// Its art in the place of the sign of whom it serves.
  void LoadHeroIcon();

  void OnWake() override;
  void OnEnable() override;

private:
  void Straighten();
  void Deal();
  void PlayPick();
  void EndPick();

  Ref<Button> skillButton;
  Ref<AlphaGroup> group;
  Ref<Rectangle> body;  // what moves, while the place for the finger stays
  Ref<Graphic> flash;
  Ref<Node> idleVFX, appearVFX, clickVFX, mythicVFX;
  float dealDelay = 0;  // seconds
  FIELDS(BattleCardUI, skillButton, group, body, flash, idleVFX, appearVFX, clickVFX, mythicVFX, dealDelay)

  Ref<ChooseSkillPopup> chooseSkillPopup;
  std::vector<Callback<>> OnChooseSkillCallback;
  Tween motion;
};

}  // namespace Varnholt
