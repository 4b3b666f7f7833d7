/*
 * Splits a text asset once, on waking, into a set of lower-case words, so that a later check is a
 * single look-up.
 */
#include "game/core/texts/black_list_manager.h"

#include "engine/format/number.h"

namespace Varnholt {

void BlackListManager::OnWake() {
  RegisterOrDestroySelf();
  if (instance != this) return;
  node->KeepAcrossScenes();
  std::string_view words = textBlackList ? std::string_view(textBlackList->text) : "";
  for (size_t from = 0; from <= words.size();) {
    const bool isForPeople = words.substr(from).starts_with('#');
    // A remark runs to the end of its line, commas included, while other pieces also end at a
    // comma.
    size_t to = std::min(words.find_first_of(isForPeople ? "\n" : ",\n\r", from), words.size());
    if (!isForPeople) list.Add(ToLower(words.substr(from, to - from)));  // an empty piece forbids the empty name
    from = to + 1;
  }
}

bool BlackListManager::IsContainOffensiveWord(std::string_view text) const { return list.Contains(ToLower(text)); }

}  // namespace Varnholt
