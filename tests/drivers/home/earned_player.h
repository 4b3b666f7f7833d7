#pragma once
#include "tests/trials/prepared_player.h"

namespace Varnholt {

/// Who has won every chapter before this one: the first six each once, and spent what that paid on levels, the same for
/// the whole team. From chapter 7 on it is the player of content/balance/player.yaml; with less `strength` the heroes
/// have fewer levels, until damage and health are on average that share of what is planned. Chapters count as the home
/// screen counts.
PreparedPlayer& EarnedPlayer(int chapter, float strength = 1);

}  // namespace Varnholt
