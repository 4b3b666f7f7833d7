#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// The file in which the game keeps what came from an address: named like the address's last part. Empty when that is
/// no name for a file, or belongs to a file of the game itself; what comes from there is used without being kept.
std::string KeptFileOf(std::string_view address);

}  // namespace Varnholt
