#pragma once
#include "tests/trials/prepared_player.h"

namespace Varnholt {

/// Who has won every chapter before this one, each once, and spent what that paid on levels, the same for the whole
/// team. Chapters count as the home screen counts.
PreparedPlayer& EarnedPlayer(int chapter);

}  // namespace Varnholt
