/// Players who needn't be played up to where a test begins.
#pragma once
#include "game/data/profile/profile_records.h"
#include "tests/trials/prepared_player.h"

class Testbed;
namespace Server {
class Backend;
struct Call;
}  // namespace Server

namespace Varnholt {

std::vector<std::string> PreparedPlayerNames();
/// Before the first start on a device: the backend gets the account, past the tutorial, and the device its key. Gives
/// the player's id; throws what is wrong with the file, and how to mend it.
int64_t PreparePlayer(Server::Backend& backend, const std::string& name);
int64_t PreparePlayer(Server::Backend& backend, const PreparedPlayer& player);

PlayerHeroViewModel HeroCalled(const std::string& name, const PreparedHero& prepared);
PlayerGearViewModel NewGearCalled(Server::Call& call, const std::string& name);

// Of whoever plays now. They throw when nobody is signed in.
int64_t SignedInPlayer();
/// The next sign-in leads home.
void SkipTutorial(Testbed& game);
/// The player is signed out, and back before the first battle, without a team.
void BeginTutorialAnew(Testbed& game);

}  // namespace Varnholt
