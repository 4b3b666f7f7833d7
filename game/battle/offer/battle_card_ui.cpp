/*
 * Takes a card through its life: dealt when it is enabled, then either picked or faded out because
 * another was taken. All of these movements share one tween, so starting one means giving up the
 * one before. A pick first asks the popup, if there is one, then starts its animation and gives
 * the card to the squad at once; the callbacks hear of it only when the animation has ended.
 */
#include "game/battle/offer/battle_card_ui.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "game/battle/battle_controller.h"
#include "game/battle/offer/choose_skill_popup.h"
#include "game/core/sound/sound_manager.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/roguelike_random_rule.h"

namespace Varnholt {

// Times are seconds of the player's.
constexpr Vec2 dealtFrom{1150, -260};
constexpr float dealtTurn = -16, dealtSize = 0.7f, dealTime = 0.3f, landingTime = 0.14f;
constexpr float landingFlash = 0.45f, pickFlash = 0.9f, flashTime = 0.25f;
constexpr float pickedSize = 1.07f, pickedStay = 0.3f, pickedFade = 0.3f, goneSize = 0.5f;
constexpr float leftSize = 0.85f, leftFade = 0.5f;

void BattleCardUI::OnWake() {
  skillButton->clicked.Add(this, [this] { OnChooseSkill(false); });
}

void BattleCardUI::OnEnable() { Deal(); }

void BattleCardUI::SetSkillData(const Ref<BaseCard>& card, ChooseSkillPopup* popup) {
  chooseSkillPopup = popup;
  CardFace::SetSkillData(card);
  skillButton->SetInteractable(true);
  mythicVFX->SetActive(card->cardRarityVisual == CardRarity::Mythic);
}

void BattleCardUI::LoadHeroIcon() { ShowArt(cardTypeIcon, *CardData()); }

bool BattleCardUI::IsInSight() const { return group->Alpha() == 1; }

void BattleCardUI::Straighten() {
  motion.Stop();
  group->SetAlpha(1);
  flash->SetAlpha(0);
  body->SetAnchoredPosition(Vec2(0));
  body->node->SetLocalDegrees(Vec3(0));
  body->node->SetLocalScale(1);
  idleVFX->SetActive(true);
  appearVFX->SetActive(false);
  clickVFX->SetActive(false);
}

void BattleCardUI::Deal() {
  auto fly = [this](float part) {
    // Opaque after a third of the way: a part of 0.2 gives 0.6, and 0.4 gives 1. The cap also
    // holds where OutBack overshoots.
    group->SetAlpha(std::min(part * 3, 1.0f));
    body->SetAnchoredPosition(dealtFrom * (1 - part));
    body->node->SetLocalDegrees({0, 0, dealtTurn * (1 - part)});
    body->node->SetLocalScale(dealtSize + (1 - dealtSize) * part);
  };
  Straighten();
  // Straighten has just made the card opaque and put it in its place, where it would be seen until
  // dealDelay is over.
  fly(0);
  motion = Sequence(this)
               .At(dealDelay, Tween::Value(this, 0.0f, 1.0f, dealTime, fly).With(Ease::OutBack))
               .CallAt(dealDelay + landingTime, [this] { appearVFX->SetActive(true); })
               .At(dealDelay + landingTime,
                   Tween::Value(this, landingFlash, 0.0f, flashTime, [this](float alpha) { flash->SetAlpha(alpha); }))
               .InRealTime();
}

void BattleCardUI::FadeOut() {
  // The card may still be on its way, so it fades from whatever pose it has.
  motion.Stop();
  flash->SetAlpha(0);
  motion = Sequence(this)
               .Then(Tween::Fade(group, 0, leftFade).With(Ease::OutCubic))
               .Beside(Tween::Scale(body->node, leftSize, leftFade).With(Ease::OutCubic))
               .InRealTime();
}

void BattleCardUI::OnChooseSkill(bool isTakeAll) {
  if (!CardData()) return;
  // The popup refuses when nothing lies on the table or a card was already chosen, so a second tap
  // has no effect.
  if (chooseSkillPopup && !chooseSkillPopup->AcceptChoice(*this, isTakeAll)) return;
  PlayPick();
  BaseCard& card = *CardData();
  RoguelikeRandomRule* rule = RoguelikeRandomRule::Exists() ? RoguelikeRandomRule::Instance() : nullptr;
  // When all are taken, a card that the rule already counts as chosen is neither applied nor
  // counted again. Consumable ones are exempt and are applied each time.
  const bool cameWithMythic = isTakeAll && !card.isConsumeableCard && rule && rule->HasChooseCard(card);
  if (!cameWithMythic) {
    card.ApplyToSquad(true);
    if (rule) rule->ChooseCard(card);
  }
  if (BattleController::instance) BattleController::instance->AddAbilityList(card.slugId);
}

void BattleCardUI::PlayPick() {
  Straighten();
  clickVFX->SetActive(true);
  flash->SetAlpha(pickFlash);
  motion = Sequence(this)
               .Then(Tween::Scale(body->node, pickedSize, pickedStay).With(Ease::Spring))
               .Beside(Tween::Fade(flash, 0, flashTime).With(Ease::OutQuad))
               .At(pickedStay, Tween::Scale(body->node, goneSize, pickedFade).With(Ease::InBack))
               .Beside(Tween::Fade(group, 0, pickedFade).With(Ease::InQuad))
               .InRealTime()
               .OnEnd([this] { EndPick(); });
  if (!SoundManager::instance) return;
  SoundManager::instance->PlaySingleSound("Skill_Unlock_02.ogg");
  if (CardData()->cardRarityVisual >= CardRarity::Legendary)
    SoundManager::instance->PlaySingleSound("Skill_Unlock_01.ogg");
}

void BattleCardUI::EndPick() {
  motion = {};
  Straighten();
  // Straighten has made the card opaque again; without a popup it stays in view.
  if (chooseSkillPopup) group->SetAlpha(0);  // until it is dealt again
  // Comes last, because the popup's callback may begin the next pick and fill and deal this very
  // card anew.
  for (const Callback<>& callback : OnChooseSkillCallback) callback();
}

}  // namespace Varnholt
