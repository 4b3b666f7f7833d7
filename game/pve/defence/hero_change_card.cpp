#include "game/pve/defence/hero_change_card.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

Task<> HeroChangeCard::SetData(int heroId) {
  _id = heroId;
  node->SetActive(true);
  txtNameHero->SetText(HeroCollectionManager::Instance()->GetHeroData(heroId)->name);
  const Ref<Sprite> icon = co_await HeroCollectionDB::instance->GetIconHero(heroId);
  if (IsAlive()) iconHero->SetSprite(icon);
}

void HeroChangeCard::Change() { CharacterGroupController::instance->AddOrRemoveHeroToTeam(_id); }

}  // namespace Varnholt
