/// A label that says `text: $OPEN_CHEST` shows the text of that key in the player's language.
#pragma once
#include "tools/content/draft.h"

namespace Content {

class TextKeys {
public:
  explicit TextKeys(const Sources& sources);
  /// Gives such labels a LocalizedText; until that one wakes they show the table's first language.
  void Localize(DraftNode& node) const;

private:
  Engine::Map<std::string, std::string> texts;
};

}  // namespace Content
