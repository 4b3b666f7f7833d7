#pragma once
#include "game/backend/base_service.h"
#include "game/data/profile_records.h"

namespace Qov {

/// Heroes of the player's profile; what changes there is uploaded with the next sync.
class HeroService : public BaseService {
public:
  using BaseService::BaseService;

  /// Whoever calls it has seen that the player doesn't own the hero yet.
  void UnlockHero(int heroId, int level, GameRarity rarity);

  // One step up; the hero must be owned.
  PlayerHeroViewModel& UpgradeHeroLevelLocal(int heroId);
  PlayerHeroViewModel& UpgradeHeroStarLocal(int heroId);
  PlayerHeroViewModel& UpgradeHeroRarityLocal(int heroId);
  PlayerHeroViewModel& UpgradeHeroLimitBreakLocal(int heroId);
};

}  // namespace Qov
