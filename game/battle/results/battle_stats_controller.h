#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class HeroStatsCard;

/// A card for each hero of the squad. The most valuable one dealt the most damage; of equals it is the first.
class BattleStatsController : public Component {
public:
  /// Only the first call counts.
  void LoadHero();
  // -1 when nobody dealt any.
  int GetMVPIndex() const;
  int GetMVPId() const;

  void OnEnable() override { LoadHero(); }

private:
  std::array<Ref<HeroStatsCard>, 3> Cards() const { return {hero1, hero2, hero3}; }

  Ref<HeroStatsCard> hero1, hero2, hero3;
  FIELDS(BattleStatsController, hero1, hero2, hero3)

  bool loaded = false;
  std::vector<int> heroIds;  // of the cards
};

}  // namespace Varnholt
