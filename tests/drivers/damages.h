/// The damager at work on a player.
#pragma once
#include "game/core/names.h"

namespace Server {
class Backend;
}

namespace Varnholt {

/// While the game is closed: every file of the data folder whose name begins so ("profile", "preferences"). Throws when
/// there is none.
void DamageFiles(const std::string& beginning, int seed);
/// The backend's copy of a profile, or only one of its members ("Heroes"). It can still be read.
void DamageAccount(Server::Backend& backend, int64_t player, int seed, const std::string& member = "");
/// The next answers with JSON in them, of those whose path contains this text.
void DamageAnswers(Server::Backend& backend, int count, int seed, const std::string& partOfPath = "");

}  // namespace Varnholt
