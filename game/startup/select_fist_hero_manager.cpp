/*
 * Fills the hero buttons from the remote config, then gives the player one hero, either the one
 * tapped or the configured default. A button passes on only its id. Both ways end in ChosenHero,
 * which unlocks the hero, saves it as the team and calls back whoever called Show.
 */
#include "game/startup/select_fist_hero_manager.h"

#include "engine/ui/controls/control.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/events/game_event_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/hero_management/hero_card_ui.h"

namespace Varnholt {

void SelectFistHeroManager::OnStart() {
  const std::vector<int>& heroes = Qov::RemoteConfigSDK::Values().listHeroDefaultCanChose;
  for (size_t i = 0; i < std::min(heroes.size(), listBtn.size()); ++i) listBtn[i]->SetData(heroes[i]);
}

void SelectFistHeroManager::Show(std::function<void()> onChossed) {
  // Kept before the branch, since without a choice ChosenHero runs and calls it at once.
  onChosenHero = std::move(onChossed);
  if (Qov::RemoteConfigSDK::Values().isCanChoseHeroOnstart)
    content->SetActive(true);
  else
    ChosenHero(Qov::RemoteConfigSDK::Values().heroDefault);
}

void SelectFistHeroManager::ChosenHero(int id) {
  if (content) content->SetActive(false);
  HeroCollectionManager& heroes = *HeroCollectionManager::Instance();
  if (!heroes.IsUnlockedHero(id)) heroes.AddHero({{ItemCategory::Character, id, 1}});
  if (auto* events = GameEventManager::Instance(); events && events->onHeroListUpdate)
    events->onHeroListUpdate->Raise();
  ServiceContainer::instance->heroCollectionDataManagementService->SaveTeamData({id});
  // Emptied before the call, so a second tap doesn't call it again and the callback may itself
  // call Show.
  if (onChosenHero) std::exchange(onChosenHero, nullptr)();
}

void SelectFistHeroButton::OnStart() {
  if (auto* card = Get<HeroCardUI>())
    card->SetData(idHero, HeroCollectionManager::Instance()->GetHeroData(idHero)->rarity, Color());
  if (auto* button = Get<Button>())
    button->clicked.Add(this, [this] { SelectFistHeroManager::Instance()->ChosenHero(idHero); });
}

}  // namespace Varnholt
