#include "game/hero_management/hero_card_ui.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

constexpr Color lockedColor = Color::Hex(0x6478cf);

void HeroCardUI::SetData(int id, bool isOwned) {
  _id = id;
  isUnlocked = isOwned;
  UpdateAllUIs();
  LoadPortrait();
}

void HeroCardUI::UpdateAllUIs() {
  const std::shared_ptr<HeroData> hero = HeroCollectionManager::Instance()->GetHeroData(_id);
  imgFrame->SetLook(isUnlocked ? SpriteDataManager::Instance()->listGearBg.Get(hero->rarity) : lockFrameSprite);
  icon->SetColor(isUnlocked ? Color() : lockedColor);
  lockObj->SetActive(!isUnlocked);
  power->SetActive(isUnlocked);
  txtName->SetText(Localized(CacheGameConfigs::Get().FindCharacter(_id)->slug));
  txtPower->SetText(std::to_string(HeroCollectionDB::instance->GetHeroPower(hero.get())));
  txtLevel->SetText(isUnlocked ? Localized("LEVEL_SHORT", {hero->level}) : "");
}

Task<> HeroCardUI::LoadPortrait() {
  Ref<Sprite> portrait = co_await HeroCollectionDB::instance->GetUnlockIconHero(_id);
  if (IsAlive()) icon->SetSprite(portrait);
}

}  // namespace Varnholt
