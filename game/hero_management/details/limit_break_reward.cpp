/*
 * Finds the card of a hero's next limit break and words what it brings for the player.
 */
#include "game/hero_management/details/limit_break_reward.h"

#include "engine/base/strings.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/roguelike/cards/card_db.h"

namespace Varnholt {

BaseCard* LimitBreakReward::CardOf(const HeroData& hero) {
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(hero.id);
  const std::optional<GameLimitBreak> next = HeroDataExtensions::NextLimitBreak(hero);
  // Without a character in the tables or a further limit break there is no card, and callers must
  // expect null.
  if (!character || !next) return nullptr;
  return ServiceContainer::instance->cardDb->GetCard(character->GetLimitBreakSkillSlug(*next));
}

std::string LimitBreakReward::Describe(const HeroData& hero) {
  // Tests the limit break he has now, not the next one. In the other cases, or without a card, the
  // general text is used.
  const bool isForStats = hero.limitBreak == GameLimitBreak::LB1 || hero.limitBreak == GameLimitBreak::LB3;
  const BaseCard* card = isForStats ? CardOf(hero) : nullptr;
  if (!card) return Localized("HERO_START_WITH_SKILL");
  const std::string text =
      ReplaceAll(card->GetDescription(), Localized("HERO_CARD_FOR_TEAM"), Localized("HERO_CARD_FOR_HERO"));
  return ReplaceAll(text, "<br>", " ");
}

}  // namespace Varnholt
