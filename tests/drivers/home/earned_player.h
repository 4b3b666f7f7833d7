#pragma once
#include "tests/trials/prepared_player.h"

namespace Varnholt {

/// Who has won every chapter before this one and spent what that paid on levels, the same for the whole team: at first
/// each once, later as often as it took, with gear from the chests. Chapters count as the home screen counts.
PreparedPlayer& EarnedPlayer(int chapter);

}  // namespace Varnholt
