#pragma once
#include "game/core/popups/base_popup.h"
#include "game/pvp/league_helper.h"

namespace Varnholt {

class ItemUILeague;

/// All tiers, the highest first: how many stars each takes, and what its ranks pay together.
class ListLeagueRankManager : public BasePopup {
public:
  void InitListRank(const std::vector<LeagueSeasonRankViewModel>& data, GameLeagueTier myTier);

private:
  Ref<Node> parentListLeague;
  Ref<ItemUILeague> itemLeague;
  FIELDS(ListLeagueRankManager, parentListLeague, itemLeague)
};

}  // namespace Varnholt
