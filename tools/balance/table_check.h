#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// What the game relies on and a set of configuration tables lacks, a line each with its cure. `textOf` gives a table
/// by its name; "versions" lists them all.
std::vector<std::string> CheckTables(const std::function<std::string_view(std::string_view)>& textOf);

}  // namespace Varnholt
