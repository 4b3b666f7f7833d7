#include "game/backend/hero_service.h"

#include "game/backend/qov_app.h"

namespace Qov {

namespace {

void Mark() { QovApp::Instance().MarkProfileChange(ProfileSyncTag::Heroes, true); }

template <class Number>
PlayerHeroViewModel& StepUp(int heroId, Number PlayerHeroViewModel::* what) {
  for (PlayerHeroViewModel& hero : QovApp::Instance().profile->heroes) {
    if (hero.heroId != heroId) continue;
    hero.*what = Number(int(hero.*what) + 1);
    Mark();
    return hero;
  }
  throw std::logic_error("hero " + std::to_string(heroId) + " is not owned");
}

}  // namespace

void HeroService::UnlockHero(int heroId, int level, GameRarity rarity) {
  PlayerHeroViewModel& hero = QovApp::Instance().profile->heroes.emplace_back();
  hero.heroId = heroId;
  hero.level = level;
  hero.rarity = rarity;
  hero.star = 1;
  Mark();
}

PlayerHeroViewModel& HeroService::UpgradeHeroLevelLocal(int heroId) {
  return StepUp(heroId, &PlayerHeroViewModel::level);
}
PlayerHeroViewModel& HeroService::UpgradeHeroStarLocal(int heroId) {
  return StepUp(heroId, &PlayerHeroViewModel::star);
}
PlayerHeroViewModel& HeroService::UpgradeHeroRarityLocal(int heroId) {
  return StepUp(heroId, &PlayerHeroViewModel::rarity);
}
PlayerHeroViewModel& HeroService::UpgradeHeroLimitBreakLocal(int heroId) {
  return StepUp(heroId, &PlayerHeroViewModel::LB);
}

}  // namespace Qov
