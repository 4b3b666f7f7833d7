#pragma once
#include "game/backend/services/base_service.h"
#include "game/data/profile/profile_records.h"

namespace Qov {

/// Heroes of the player's profile; what changes there is uploaded with the next sync.
class HeroService : public BaseService {
public:
  using BaseService::BaseService;

  /// Whoever calls it has seen that the player doesn't own the hero yet.
  void UnlockHero(int heroId, int level, GameRarity rarity);

  // One step up. They give the hero as the profile holds it; none, and nothing changes, when it isn't owned.
  PlayerHeroViewModel* UpgradeHeroLevelLocal(int heroId);
  PlayerHeroViewModel* UpgradeHeroStarLocal(int heroId);
  PlayerHeroViewModel* UpgradeHeroRarityLocal(int heroId);
  PlayerHeroViewModel* UpgradeHeroLimitBreakLocal(int heroId);

  // The same at the backend, not in the profile here. None when it refuses.
  Task<std::optional<PlayerHeroViewModel>> UpgradeHeroLevelAsync(int heroId);
  Task<std::optional<PlayerHeroViewModel>> UpgradeHeroStarAsync(int heroId);
  Task<std::optional<PlayerHeroViewModel>> UpgradeHeroRarityAsync(int heroId);

private:
  template <class Number>
  PlayerHeroViewModel* StepUp(int heroId, Number PlayerHeroViewModel::* what);
  Task<std::optional<PlayerHeroViewModel>> Ask(std::string route);
};

}  // namespace Qov
