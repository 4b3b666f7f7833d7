/*
 * Turns a download address into a path in the persistent folder, refusing names that could clash
 * with the game's own files.
 */
#include "game/core/files/kept_downloads.h"

#include "engine/files/files.h"

namespace Varnholt {

static bool IsOwnFile(std::string_view name) {
  if (name == "preferences.json" || name == "device_key" || name == "local_id") return true;
  for (std::string_view own : {"profile_", "extend_profile_", "prod_", "battle-design-"})
    if (name.starts_with(own)) return true;
  return name.ends_with(".data");
}

std::string KeptFileOf(std::string_view address) {
  // Without a slash `rfind` gives `npos`, and adding 1 wraps to 0, so the whole address is the
  // name.
  std::string_view name = address.substr(address.rfind('/') + 1);
  bool isOdd = std::any_of(name.begin(), name.end(), [](uint8_t c) { return c < ' ' || c == 127 || c == '\\'; });
  if (name.empty() || name == "." || name == ".." || isOdd || IsOwnFile(name)) return "";
  return Files::Persistent() + "/" + std::string(name);
}

}  // namespace Varnholt
