/*
 * Fills the cards with the squad's heroes in the order the battle lists them, then finds the best
 * by the damage the cards hold. One index serves both cards and hero ids, so LoadHero must run
 * before either question is asked.
 */
#include "game/battle/results/battle_stats_controller.h"

#include "game/battle/battle_controller.h"
#include "game/battle/results/hero_stats_card.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void BattleStatsController::LoadHero() {
  if (std::exchange(loaded, true)) return;
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesNoNPC())
    if (hero) heroIds.push_back(hero->id);
  const auto cards = Cards();
  // With two heroes the third card is switched off. Its damage stays 0, so GetMVPIndex can't
  // choose it and heroIds is never read past its end.
  for (size_t i = 0; i < cards.size(); ++i)
    i < heroIds.size() ? cards[i]->LoadData(heroIds[i]) : cards[i]->node->SetActive(false);
}

int BattleStatsController::GetMVPIndex() const {
  const auto cards = Cards();
  auto best = std::ranges::max_element(cards, {}, [](const Ref<HeroStatsCard>& card) { return card->GetDmg(); });
  return (*best)->GetDmg() > 0 ? int(best - cards.begin()) : -1;
}

int BattleStatsController::GetMVPId() const {
  const int index = GetMVPIndex();
  return index < 0 ? -1 : heroIds[index];
}

}  // namespace Varnholt
