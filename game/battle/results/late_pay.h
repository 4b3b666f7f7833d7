/// What a battle pays: at once whatever the game can give by itself. The worth of a raid, and gear and boxes, take the
/// backend's word: they are noted under the battle's name until it answers, in this life of the game or a later one.
#pragma once
#include "engine/routines/task.h"
#include "game/data/game_resource.h"

namespace Varnholt {

struct SubmitBattleResultCommand;

namespace LatePay {

/// What the player has got; the rest is noted.
std::vector<GameResource> Pay(const std::string& battle, const std::vector<GameResource>& rewards,
                              const std::string& location, const std::string& event);
/// Its name is that of the match.
void NoteRaid(const SubmitBattleResultCommand& result);

struct Paid {
  bool isAll = true;  // nothing is noted any more
  std::vector<GameResource> rewards;
};
/// Asks the backend for what is noted of that battle; one call after the other.
Task<Paid> Fetch(std::string battle, bool showLoading);
/// Of all earlier battles. Nobody waits for it.
Task<> FetchAll();

}  // namespace LatePay

}  // namespace Varnholt
