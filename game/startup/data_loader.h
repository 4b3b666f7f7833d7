#pragma once
#include "game/core/names.h"

namespace Varnholt {

/// Reads the configuration tables and hands each to whoever needs it.
struct DataLoader {
  /// Unknown names are left alone. Throws DataError when the text doesn't fit the table.
  static void HandleConfig(std::string_view name, std::string_view jsonText, bool dontLoadConfigInEditor = false);
};

}  // namespace Varnholt
