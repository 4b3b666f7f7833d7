/*
 * Keeps one panel over the card it was opened from: a target is taken, the hero's name, buttons
 * and hint are drawn, and OnLate moves the panel along with the card. Showing and hiding each play
 * a clip and finish in a delayed call, so showing cancels a pending hide and a new clip cancels a
 * pending show. The buttons pass the choice on to HeroManagementUI. The guidance at the end
 * follows a saved step number.
 */
#include "game/hero_management/selected_item_hero.h"

#include "engine/animation/clip_player.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/hero_management/battle_slot_ui.h"
#include "game/hero_management/hero_card_ui.h"
#include "game/hero_management/hero_detail_card_ui.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

constexpr float nextHandDelay = 0.3f;  // seconds

int SelectedItemHero::Id() const { return heroCardUI->Id(); }

void SelectedItemHero::OnStart() {
  closeButton->clicked.Add(this, &SelectedItemHero::Close);
  equipButton->clicked.Add(this, &SelectedItemHero::OnEquip);
  detailButton->clicked.Add(this, &SelectedItemHero::OnDetail);
}

// ---- coming and going

void SelectedItemHero::SetData(HeroDetailCardUI& target, bool playAnim) {
  // A hide still under way would otherwise end by switching off the panel that has just been shown
  // again.
  CancelCalls("OnDoneHide");
  node->SetActive(true);
  TakeTarget(target);
  // Placed at once, without waiting for the next OnLate, so it does not appear over the previous
  // card first.
  FollowTarget();
  if (playAnim) Play(HeroSelectedAnim, "OnDoneShow");
}

void SelectedItemHero::SetDataSilent(HeroDetailCardUI& target) {
  CancelCalls("OnDoneHide");
  node->SetActive(false);
  TakeTarget(target);
}

void SelectedItemHero::TakeTarget(HeroDetailCardUI& target) {
  _target = &target;
  nameText->SetText(Localized(CacheGameConfigs::Get().FindCharacter(target.Id())->slug));
  UpdateUI();
}

void SelectedItemHero::Hide() {
  if (node->IsActive()) Play(HeroDeselectedAnim, "OnDoneHide");
}

void SelectedItemHero::Play(const char* clip, const char* whenDone) {
  closeButton->SetInteractable(false);
  // If the panel is hidden during its opening clip, a leftover OnDoneShow would make the close
  // button usable halfway through the closing one.
  CancelCalls("OnDoneShow");
  After(whenDone, anim->Play(clip));
}

void SelectedItemHero::OnDoneShow() { closeButton->SetInteractable(true); }
void SelectedItemHero::OnDoneHide() { node->SetActive(false); }

void SelectedItemHero::OnLate() { FollowTarget(); }

void SelectedItemHero::FollowTarget() {
  if (_target) node->SetPosition(_target->node->Position());
}

// ---- what it says

void SelectedItemHero::UpdateUI() {
  if (!_target) return;
  const bool isOwned = HeroCollectionManager::Instance()->IsUnlockedHero(_target->Id());
  heroCardUI->SetData(_target->Id(), isOwned);
  heroCardUI->UpdateAllUIs();
  equipButton->node->SetActive(isOwned);
  // Evolving comes before levelling up, and a hero who is not owned gets HEROES_INFO whatever the
  // card would answer. The checks ask heroCardUI, so they have to come after its SetData.
  txtInfo->SetText(Localized(isOwned && heroCardUI->CheckEvolveAvailable()    ? "HEROES_LIMIT_BREAK"
                             : isOwned && heroCardUI->CheckLevelUpAvailable() ? "HEROES_LEVEL_UP"
                                                                              : "HEROES_INFO"));
}

void SelectedItemHero::UpdateAllUIs() { heroCardUI->UpdateAllUIs(); }

void SelectedItemHero::UpdateUpgradeUI() {
  if (Id() > 0) heroCardUI->UpdateUpgradeUI(*HeroCollectionManager::Instance()->GetHeroData(Id()));
}

void SelectedItemHero::OnBuyFinish() {
  UpdateUI();
  if (_target) _target->UpdateAllUIs();
  // Switched off directly, without the closing clip and without telling HeroManagementUI to stop
  // selecting.
  node->SetActive(false);
}

// ---- what can be done

void SelectedItemHero::Close() {
  Hide();
  HeroManagementUI::instance->StopSelecting();
}

void SelectedItemHero::OnEquip() {
  if (!TrainingHeroManager::Instance()->IsInTrainingHero(Id())) HeroManagementUI::instance->PrepareToEquip();
}

void SelectedItemHero::OnDetail() { HeroManagementUI::instance->OnClickedDetailButton(Id()); }

// ---- guidance

void SelectedItemHero::CheckTut() { After("CheckShowTut", nextHandDelay); }

void SelectedItemHero::CheckShowTut() {
  const int step = PlayerPrefsData::GetFtueStep("HeroManagement");
  if (step == 2) {
    CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_18);
    // The saved step stays 2 until the hand of CheckTutEquip is done as well, so leaving between
    // the two starts again from this one.
    TutorialCanvas::ShowHand(*equipButton, Vec2(0), {this, [this] { After("CheckTutEquip", nextHandDelay); }});
  } else if (step == 4) {
    CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_21);
    TutorialCanvas::ShowHand(*detailButton, Vec2(0), [] { PlayerPrefsData::SetFtueStep("HeroManagement", 5); });
  }
}

void SelectedItemHero::CheckTutEquip() {
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_19);
  TutorialCanvas::ShowHand(*HeroManagementUI::instance->Slot(1)->GetButton(), Vec2(0),
                           {this, [] {
                              // Saved before CheckTut is called, so that whatever it starts finds
                              // step 3 and not 2.
                              PlayerPrefsData::SetFtueStep("HeroManagement", 3);
                              HeroManagementUI::instance->CheckTut();
                            }});
}

}  // namespace Varnholt
