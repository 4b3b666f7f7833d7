/// How the heroes' tab leads a new player: his second hero joins the team, and the first one is looked at. The details
/// of that hero go on from there.
#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/hero_management/battle_slot_ui.h"
#include "game/hero_management/details/hero_detail_ui.h"
#include "game/hero_management/hero_detail_card_ui.h"
#include "game/hero_management/hero_management_ui.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

namespace {

constexpr const char *heroesFeature = "HeroManagement", *slotFeature = "NewTeamSlot";
constexpr float checkDelay = 0.4f;  // seconds
constexpr int firstHero = 1, secondHero = 2;

/// What the finger does next.
enum Step { EditTeam = 1, PickHero, PickSlot, SaveTeam, LookAtHero };
constexpr const char* events[] = {"",
                                  EventName::FTUE_Step_17,
                                  EventName::FTUE_Step_18,
                                  EventName::FTUE_Step_19,
                                  EventName::FTUE_Step_20,
                                  EventName::FTUE_Step_21};

int CurrentStep() { return PlayerPrefsData::GetFtueStep(heroesFeature); }

}  // namespace

void HeroManagementUI::BeginGuidance() {
  if (CurrentStep() > EditTeam && CurrentStep() < LookAtHero) PlayerPrefsData::SetFtueStep(heroesFeature, EditTeam);
  isGuidanceDue = GuidedButton(CurrentStep());
  TutorialCanvas::SetRayCastBlock(isGuidanceDue);  // whoever led here left it on
  CheckTutSoon();
}

void HeroManagementUI::EndGuidance() {
  if (std::exchange(isGuidanceDue, false)) TutorialCanvas::SetRayCastBlock(false);
}

void HeroManagementUI::CheckTutSoon() {
  CancelCalls("CheckTut");
  After("CheckTut", checkDelay);
}

void HeroManagementUI::CheckTut() {
  if (!IsActive() || heroDetailUI->IsShown()) return;
  isGuidanceDue = false;
  PointAt(CurrentStep());
  PresentNewTeamSlot();
}

/// None before the second hero has been won.
Button* HeroManagementUI::GuidedButton(int step) const {
  if (!HeroCollectionManager::Instance()->IsUnlockedHero(secondHero)) return nullptr;
  auto cardOf = [this](int heroId) {
    const HeroDetailCardUI* card = CardOf(heroId);
    return card ? card->GetButton().Get() : nullptr;
  };
  switch (step) {
    case EditTeam:
      return btnEditBattleSlot.Get();
    case PickHero:
      return cardOf(secondHero);
    case PickSlot:  // the player may have moved the first hero to the second place before
      return Slot(Slot(0)->HeroId() > 0 ? 1 : 0)->GetButton().Get();
    case SaveTeam:
      return btnSaveBattleSlot.Get();
    case LookAtHero:
      return cardOf(firstHero);
    default:
      return nullptr;
  }
}

void HeroManagementUI::PointAt(int step) {
  Button* button = GuidedButton(step);
  if (!button) return;
  CoreAnalytic::SafeLogEvent(true, events[step]);
  auto tapped = [this, step] {
    PlayerPrefsData::SetFtueStep(heroesFeature, step + 1);
    if (step == LookAtHero) return;
    CheckTut();
    CheckTutSoon();
  };
  const bool keepBlockOn = step == EditTeam || step == PickHero || step == SaveTeam;
  TutorialCanvas::ShowHand(*button, Vec2(0), {this, tapped}, {.follow = true, .keepBlockOn = keepBlockOn});
}

void HeroManagementUI::PresentNewTeamSlot() {
  if (CurrentStep() == SaveTeam || CurrentStep() == LookAtHero) return;
  if (PlayerPrefsData::GetFtueStep(slotFeature) != 1) return;
  Slot(BattleSlotUI::lockedIndex)->ShowUnlockVfx();
  PlayerPrefsData::SetFtueStep(slotFeature, 2);
}

}  // namespace Varnholt
