#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/profile/league_records.h"

namespace Engine {
class Label;
}

namespace Varnholt {

class ItemUIPlayerLeague;

/// The season's best players, and how long they have to stay that.
class TopPlayerLeagueManager : public Component {
public:
  void InitListRank(const std::vector<LeagueParticipantViewModel>& data, const LeagueSeasonViewModel& dataLeagueSeason);

private:
  Ref<Node> parentListPlayer;
  Ref<ItemUIPlayerLeague> itemPlayer;
  Ref<Label> txtTimeEnd;
  FIELDS(TopPlayerLeagueManager, parentListPlayer, itemPlayer, txtTimeEnd)
};

}  // namespace Varnholt
