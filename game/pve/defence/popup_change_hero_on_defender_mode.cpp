#include "game/pve/defence/popup_change_hero_on_defender_mode.h"

#include "game/data/heroes/hero_collection_manager.h"

namespace Varnholt {

void PopupChangeHeroOnDefenderMode::OnEnable() {
  for (Node* old : parentListHero->Children()) Destroy(old);
  HeroList heroes = HeroCollectionManager::Instance()->MyHeroes();
  std::erase_if(heroes, [](const auto& hero) { return HeroCollectionManager::Instance()->IsFakeHero(hero->id); });
  for (const auto& hero : heroes) Copy(heroChangeCard, parentListHero.Get())->SetData(hero->id);
  if (heroes.empty()) node->SetActive(false);
}

}  // namespace Varnholt
