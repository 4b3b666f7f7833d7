/*
 * Shows a hero as a card and decides on a tap whether he may be picked. The hero's id lives in
 * heroCardUI alone, so the card is filled first and the team mark and the tap work from it. A hero
 * who passes all checks goes to UISelectHeroTraining.
 */
#include "game/hero_management/training/slot_training_card.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/controls/control.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/hero_management/hero_card_ui.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/hero_management/training/ui_select_hero_training.h"
#include "game/home/home_ui.h"

namespace Varnholt {

void SlotTrainingCard::OnStart() { button->clicked.Add(this, &SlotTrainingCard::OnClick); }

int SlotTrainingCard::Id() const { return heroCardUI->Id(); }

void SlotTrainingCard::SetData(int id, bool isUnlocked) {
  heroCardUI->SetData(id, isUnlocked);
  UpdateButtonStats();
}

void SlotTrainingCard::SetData(int id, const Ref<Sprite>& iconSpr) {
  heroCardUI->SetData(id, iconSpr);
  // There is nothing to pick here, so a tap does not even lead to an explanation.
  button->SetInteractable(false);
  UpdateButtonStats();
}

void SlotTrainingCard::UpdateButtonStats() {
  heroCardUI->UpdateAllUIs();
  // IsInTeam reads the id from the card, so this has to run after heroCardUI->SetData.
  equipStatus->SetActive(IsInTeam());
}

bool SlotTrainingCard::IsInTeam() const {
  const HeroList team = ServiceContainer::instance->heroCollectionDataManagementService->GetTeamDataNotNull();
  return std::ranges::count(team, Id(), &HeroData::id) > 0;
}

void SlotTrainingCard::OnClick() {
  const int id = Id();
  const HeroCollectionManager& heroes = *HeroCollectionManager::Instance();
  // The first reason that applies is the only one told: a hero in the team who also needs a limit
  // break hears about the team.
  if (!heroes.IsUnlockedHero(id)) return HomeUI::Inform("TRAINING_HERO_LOCKED", "OK");
  if (IsInTeam()) return HomeUI::Inform("TRAINING_HERO_IN_TEAM", "OK");
  if (heroes.IsLimitBreakHero(id)) return HomeUI::Inform("TRAINING_HERO_LIMIT_BREAK", "OK");
  if (TrainingHeroManager::Instance()->IsInTrainingHero(id)) return HomeUI::Inform("TRAINING_HERO_TRAINS", "OK");
  UISelectHeroTraining::instance->OnBtnClick(id);
}

}  // namespace Varnholt
