/*
 * Fills one popup from three sources: a skill's long text, the ability that grows with the hero's
 * level, or a card found by its slug. Each way goes through Open, which resets the popup to a
 * name, a description and no extra parts. The callers then switch on what they need, so they must
 * do it after Open. The icon arrives later and is dropped if the popup has been opened again by
 * then.
 */
#include "game/hero_management/details/popup_skill_detail.h"

#include "engine/format/number.h"
#include "engine/graphics/textures/texture.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/helpers/extensions.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/service_container.h"
#include "game/heroes/skills/base_hero_level_up_ability.h"
#include "game/roguelike/cards/card_db.h"

namespace Varnholt {

/// The first two sentences, without their full stops; the text as a whole when it has none.
static std::pair<std::string, std::string> SplitAtStop(const std::string& text) {
  auto trimmed = [](std::string piece) {
    // A piece of nothing but spaces ends up empty, since npos + 1 is 0 in the next line.
    piece.erase(0, piece.find_first_not_of(' '));
    return piece.substr(0, piece.find_last_not_of(' ') + 1);
  };
  const size_t stop = text.find('.');
  if (stop == std::string::npos) return {trimmed(text), "."};
  const std::string rest = text.substr(stop + 1);
  // "Hits twice. Hits thrice. More." gives "Hits twice" and "Hits thrice"; without a second stop,
  // the whole rest is taken.
  return {trimmed(text.substr(0, stop)), trimmed(rest.substr(0, rest.find('.')))};
}

void PopupSkillDetail::Show(int heroId, int skillId) {
  const auto [now, mythical] =
      SplitAtStop(Localized(Format("heroes-{0:00}-skill-{1}-lv-1-long", {heroId, skillId + 1})));
  // SplitAtStop has cut off the stop, so it is put back here.
  Open(HeroCollectionDB::GetSkillName(heroId, skillId), now + ".",
       HeroCollectionDB::instance->GetIconSkill(heroId, skillId));
  mythicalDescriptionTitle->SetActive(true);
  mythicalDescriptionText->node->SetActive(true);
  mythicalDescriptionText->SetText(mythical);
}

void PopupSkillDetail::ShowLevelUpSkill(int heroId) {
  const BaseHeroLevelUpAbility* ability = ServiceContainer::instance->cardDb->GetHeroLevelUpAbilities(heroId);
  // Without such an ability the popup stays as it was.
  if (!ability) return;
  Open(Localized(ability->title), Localized(ability->description), Extensions::LoadIcon(ability->cardIconSprite));
  levelParent->SetActive(true);
  for (size_t row = 0; row < levelDescriptionTexts.size(); ++row) {
    // Rows beyond the ability's steps are hidden, as they may still hold another hero's text.
    const bool isUsed = row < ability->descriptions.size();
    levelDescriptionTexts[row]->node->SetActive(isUsed);
    if (!isUsed) continue;
    const HeroLevelUpAbitlityDescription& step = ability->descriptions[row];
    levelDescriptionTexts[row]->SetText(
        Localized("HERO_ABILITY_STEP", {step.requiredLevel, Localized(step.description)}));
  }
}

void PopupSkillDetail::ShowHeroCard(const std::string& slug) {
  if (const BaseCard* card = ServiceContainer::instance->cardDb->GetCard(slug))
    Open(card->Title(), card->GetDescription(), Extensions::LoadIcon(card->cardIconSprite));
}

void PopupSkillDetail::Open(const std::string& name, const std::string& description, Task<Sprite*> icon) {
  ++timesShown;
  node->SetActive(true);
  skillNameText->SetText(name);
  curDescriptionText->SetText(description);
  mythicalDescriptionTitle->SetActive(false);
  mythicalDescriptionText->node->SetActive(false);
  levelParent->SetActive(false);
  // Otherwise the last skill's picture would stand beside the new name until the load ends.
  skillIcon->SetSprite(nullptr);
  LoadSkillIcon(std::move(icon)).Forget();
}

Task<> PopupSkillDetail::LoadSkillIcon(Task<Sprite*> loading) {
  // Open has already raised the count, so this is the number of the present showing.
  const int show = timesShown;
  const Ref<Sprite> icon = co_await std::move(loading);
  if (IsAlive() && show == timesShown) skillIcon->SetSprite(icon);
}

}  // namespace Varnholt
