/*
 * Fills a default profile with the start of a new account: one hero of level 1, 50 league points
 * and the stamina that the caller passes.
 */
#include "game/data/profile/new_player_profile.h"

#include "game/data/currency_type.h"

namespace Varnholt {

VnUserProfile NewPlayerProfile(int stamina) {
  VnUserProfile profile;
  profile.nickName = newPlayerName;
  profile.star = 0;
  profile.avatarId = profile.themeId = profile.mapType = 1;
  profile.themeIds = {1, 2, 3, 4, 5, 6};
  profile.currencies = {{{}, int(CurrencyType::LeaguePoint), 50}, {{}, int(CurrencyType::Stamina), stamina}};
  PlayerHeroViewModel& hero = profile.heroes.emplace_back();
  hero.heroId = hero.level = hero.star = 1;
  // The slot names the hero by the heroId set above.
  profile.team.emplace().slot1HeroId = 1;
  profile.maxClaimRewardRpgLevel = profile.maxClaimRewardRpgRound = -1;  // not even the first stage
  profile.etag = DateTime::UtcNow();
  return profile;
}

}  // namespace Varnholt
