/*
 * Puts the translation of `key` into the Label and WorldText that waking finds, on each enabling
 * and after each language change.
 */
#include "game/core/texts/localized_text.h"

#include "engine/files/device.h"
#include "engine/text/world_text.h"
#include "engine/ui/label.h"
#include "game/core/texts/localization_manager.h"
#include "game/startup/cloud_manager.h"

namespace Varnholt {

void LocalizedText::OnWake() {
  text = Get<Label>();
  worldText = Get<WorldText>();
  if (!CloudManager::Instantiated() || Device::IsWithoutGraphics()) SetEnabled(false);
}

void LocalizedText::OnEnable() {
  // It hears of changes only while enabled, so the Refresh that follows catches up on a language
  // switched in between.
  if (auto& texts = LocalizationManager::instance) texts->onLanguageChange.Add(this, &LocalizedText::Refresh);
  Refresh();
}

void LocalizedText::OnDisable() {
  if (auto& texts = LocalizationManager::instance) texts->onLanguageChange.Remove(this, &LocalizedText::Refresh);
}

void LocalizedText::Refresh() {
  std::string localized = Localized(key);
  if (text) text->SetText(localized);
  if (worldText) worldText->SetText(localized);
}

}  // namespace Varnholt
