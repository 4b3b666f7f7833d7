#pragma once
#include "game/data/profile/profile_records.h"
#include "server/net/routes.h"

namespace Server {

using namespace Qov;
using PlayerGears = std::vector<PlayerGearViewModel>;

// A new piece for the player, with an id that no other has.
PlayerGearViewModel NewGear(Call& call, int modelId);
PlayerGearViewModel NewGear(Call& call, GameRarity rarity);

/// The player's gear as a request brings it, each piece the way it will be kept.
struct SentGears {
  bool isAll = false;             // nothing else is left
  std::vector<std::string> gone;  // ids
  std::vector<std::string> pieces;

  SentGears() = default;
  explicit SentGears(const PlayerGears& all);
  /// All of them, or what changed.
  explicit SentGears(const Value& change);
};
/// What a sync makes of the player's gear: what has left doesn't come back with an old change ...
void KeepGears(Call& call, const SentGears& sent);
/// ... unless the use that was made of it was taken back.
void LetReturn(Call& call, const Value& gearUses);

}  // namespace Server
