/*
 * Cuts the typed line into parts and reads one of them as text or as a whole number. Parts are cut
 * anew on each call, so nothing is kept between calls.
 */
#include "game/devtools/console/debug_command.h"

#include "engine/data/numbers.h"

namespace Varnholt {

std::vector<std::string> DebugCommand::Parts() const {
  // Starts with one empty part, so that back() is valid from the first letter on. Two blanks in a
  // row leave an empty part between them: "add  gem" gives "add", "" and "gem".
  std::vector<std::string> parts{""};
  for (char letter : _commandFormat)
    if (letter == ' ')
      parts.emplace_back();
    else
      parts.back() += letter;
  return parts;
}

std::string DebugCommand::PartAt(size_t index) const {
  const std::vector<std::string> parts = Parts();
  if (index < parts.size()) return parts[index];
  throw std::invalid_argument("\"" + _commandFormat + "\" is too short");
}

int DebugCommand::NumberAt(size_t index) const {
  const std::string part = PartAt(index);
  if (const std::optional<int> number = TextToNumber<int>(part)) return *number;
  throw std::invalid_argument("\"" + part + "\" is no whole number");
}

}  // namespace Varnholt
