/*
 * Shared drawing of a hero at the training ground: name, portrait and two level texts. The
 * portrait loads in the background and is matched against heroShown when it arrives.
 */
#include "game/hero_management/training/trained_hero_ui.h"

#include "engine/graphics/textures/texture.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

void TrainedHeroUI::SetDataHero(int heroId) {
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(heroId);
  txtNameHero->SetText(character ? Localized(character->slug) : "");
  // Another hero's face is removed at once, while a redraw of the same hero keeps his until the
  // load returns.
  if (heroId != std::exchange(heroShown, heroId)) imageHero->SetSprite(nullptr);
  LoadPortrait(heroId);
}

Task<> TrainedHeroUI::LoadPortrait(int heroId) {
  const Ref<Sprite> portrait = co_await HeroCollectionDB::instance->GetCooldownIconHero(heroId);
  // If hero 5 was replaced by hero 8 meanwhile, the late portrait of 5 is dropped.
  if (IsAlive() && heroId == heroShown) imageHero->SetSprite(portrait);
}

void TrainedHeroUI::ShowLevels(int level, std::optional<int> next) {
  txtLevelPre->SetText(Localized("TRAINING_LEVEL", {level}));
  txtLevelNext->SetText(next ? Localized("TRAINING_LEVEL", {*next}) : "");
}

}  // namespace Varnholt
