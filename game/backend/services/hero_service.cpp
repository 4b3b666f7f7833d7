/*
 * Changes the heroes in the player's profile, or asks the backend to upgrade one. Local changes
 * mark the heroes as changed for the next sync, while the requests only return the backend's hero
 * and leave the profile alone.
 */
#include "game/backend/services/hero_service.h"

#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"

namespace Qov {

void HeroService::UnlockHero(int heroId, int level, GameRarity rarity) {
  PlayerHeroViewModel& hero = _app.profile->heroes.emplace_back();
  hero.heroId = heroId;
  hero.level = level;
  hero.rarity = rarity;
  hero.star = 1;
  _app.MarkProfileChange(ProfileSyncTag::Heroes, true);
}

// One body for level, star, rarity and limit break. The detour through int lets an enum such as
// the rarity step up like a number; level 4 becomes 5. No maximum is tested here, so callers have
// to know that a step is left.
template <class Number>
PlayerHeroViewModel* HeroService::StepUp(int heroId, Number PlayerHeroViewModel::* what) {
  auto& heroes = _app.profile->heroes;
  auto hero = std::ranges::find(heroes, heroId, &PlayerHeroViewModel::heroId);
  if (hero == heroes.end()) return nullptr;
  *hero.*what = Number(int(*hero.*what) + 1);
  _app.MarkProfileChange(ProfileSyncTag::Heroes, true);
  // Points into the profile's own list, so don't keep it beyond a change of that list.
  return &*hero;
}

PlayerHeroViewModel* HeroService::UpgradeHeroLevelLocal(int heroId) {
  return StepUp(heroId, &PlayerHeroViewModel::level);
}
PlayerHeroViewModel* HeroService::UpgradeHeroStarLocal(int heroId) {
  return StepUp(heroId, &PlayerHeroViewModel::star);
}
PlayerHeroViewModel* HeroService::UpgradeHeroRarityLocal(int heroId) {
  return StepUp(heroId, &PlayerHeroViewModel::rarity);
}
PlayerHeroViewModel* HeroService::UpgradeHeroLimitBreakLocal(int heroId) {
  return StepUp(heroId, &PlayerHeroViewModel::LB);
}

Task<std::optional<PlayerHeroViewModel>> HeroService::Ask(std::string route) {
  auto result = co_await _httpClient.GenericRequest<PlayerHeroViewModel>(std::move(route), MethodType::Post);
  co_return std::move(result).Answer();
}

Task<std::optional<PlayerHeroViewModel>> HeroService::UpgradeHeroLevelAsync(int heroId) {
  return Ask(QovHttpPathConst::PostUpdateHeroLevelRoute(heroId));
}
Task<std::optional<PlayerHeroViewModel>> HeroService::UpgradeHeroStarAsync(int heroId) {
  return Ask(QovHttpPathConst::PostUpdateHeroStarRoute(heroId));
}
Task<std::optional<PlayerHeroViewModel>> HeroService::UpgradeHeroRarityAsync(int heroId) {
  return Ask(QovHttpPathConst::PostUpdateHeroRarityRoute(heroId));
}

}  // namespace Qov
