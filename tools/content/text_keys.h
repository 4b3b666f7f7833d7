/// A label that says `text: $BATTLE_RESUME` shows the text of that key in the player's language.
#pragma once
#include "tools/content/draft.h"

namespace Content {

class TextKeys {
public:
  /// `gameFolder` holds what players get to see.
  TextKeys(Sources& sources, const std::string& gameFolder);
  /// Gives such labels a LocalizedText; until that one wakes they show the table's first language. Reports words
  /// that players would read in one language only.
  void Localize(DraftNode& node) const;

private:
  Engine::Map<std::string, std::string> texts;
  Engine::Set<size_t> filesForPlayers;
};

}  // namespace Content
