/*
 * Shows a hero's level before and after, with the raised skill named on both sides. The texts are
 * set at once, while the icons follow from a coroutine.
 */
#include "game/hero_management/details/popup_level_up.h"

#include "engine/format/number.h"
#include "engine/graphics/textures/texture.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_data.h"

namespace Varnholt {

void PopupLevelUp::Show(const HeroData& hero, int skillId) {
  node->SetActive(true);
  // The hero already has his new level here.
  previousLevelText->SetText(Localized("LEVEL", {hero.level - 1}));
  currentLevelText->SetText(Localized("LEVEL", {hero.level}));
  for (const Ref<Label>& skill : {previousSkillNameText, currentSkillNameText})
    skill->SetText(HeroCollectionDB::GetSkillName(hero.id, skillId));
  // Text keys count skills from 1: hero 3 with skill 0 reads heroes-03-skill-1-lv-1.
  descriptionText->SetText(Localized(Format("heroes-{0:00}-skill-{1}-lv-1", {hero.id, skillId + 1})));
  LoadSkillIcon(hero.id, skillId).Forget();
}

Task<> PopupLevelUp::LoadSkillIcon(int heroId, int skillId) {
  const int show = ++timesShown;
  const Ref<Sprite> icon = co_await HeroCollectionDB::instance->GetIconSkill(heroId, skillId);
  // A later Show raises the count, so a slow load can't cover the newer icon.
  if (!IsAlive() || show != timesShown) co_return;
  previousSkillIcon->SetSprite(icon);
  currentSkillIcon->SetSprite(icon);
}

}  // namespace Varnholt
