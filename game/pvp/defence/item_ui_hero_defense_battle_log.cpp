/*
 * Fills one row with a hero's raid result: the texts and the dead or alive section at once, the
 * portrait when its load ends.
 */
#include "game/pvp/defence/item_ui_hero_defense_battle_log.h"

#include "engine/ui/controls/slider.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"

namespace Varnholt {

Task<> ItemUIHeroDefenseBattleLog::Show(BattleHeroResultDto dto) {
  deathSection->SetActive(dto.hpPercent == 0);
  liveSection->SetActive(dto.hpPercent != 0);
  labelHp->SetValue(dto.hpPercent);
  labelLevel->SetText(Localized("LEVEL", {dto.level}));
  const Ref<Sprite> picture = co_await HeroCollectionDB::instance->GetIconHero(dto.heroId);
  // The row may have been destroyed while the picture loaded.
  if (IsAlive()) heroAvatar->SetSprite(picture);
}

}  // namespace Varnholt
