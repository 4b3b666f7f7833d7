#pragma once
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

/// The game's own texts, for a test that has a loop and a data folder. Without them every text is its key.
inline void UseTextTable(const std::string& language = LocalizationManager::defaultLanguage) {
  auto* texts = NewNode("texts")->Add<LocalizationManager>();
  texts->localizedTextData = &GetAsset<TextAsset>("localization");
  texts->LoadDictionary(language);
}

}  // namespace Varnholt
