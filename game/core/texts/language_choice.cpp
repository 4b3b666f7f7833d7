/*
 * Ties a drop-down to the language manager in both directions: a choice loads another dictionary,
 * and the event this raises fills the list again with names from the new texts.
 */
#include "game/core/texts/language_choice.h"

#include "engine/ui/controls/drop_down.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

void LanguageChoice::OnEnable() {
  if (!LocalizationManager::instance) return;
  LocalizationManager::instance->onLanguageChange.Add(this, &LanguageChoice::Show);
  Get<DropDown>()->changed.Add(this, &LanguageChoice::Choose);
  Show();
}

void LanguageChoice::OnDisable() {
  Get<DropDown>()->changed.RemoveAll(this);
  if (auto& texts = LocalizationManager::instance) texts->onLanguageChange.RemoveAll(this);
}

void LanguageChoice::Show() {
  const std::vector<std::string>& languages = LocalizationManager::instance->SupportedList();
  std::vector<std::string> names;
  for (const std::string& id : languages) names.push_back(Localized("LANGUAGE_" + id));
  Get<DropDown>()->SetOptions(names);
  // The options stand in the order of SupportedList, so a position here is the index that Choose
  // gets.
  auto current = std::find(languages.begin(), languages.end(), LocalizationManager::instance->CurLangID());
  Get<DropDown>()->SetValue(int(current - languages.begin()));
}

void LanguageChoice::Choose(int language) {
  // A copy, because loading rebuilds the list this id comes from.
  std::string id = LocalizationManager::instance->SupportedList()[size_t(language)];
  if (id != LocalizationManager::instance->CurLangID()) LocalizationManager::instance->LoadDictionary(id);
}

}  // namespace Varnholt
