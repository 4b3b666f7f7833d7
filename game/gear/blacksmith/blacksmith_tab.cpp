/*
 * Holds what the blacksmith's tabs share: a question before worn gear is touched, an effect that
 * ends by itself, and the picked rarities, kept as JSON in the preferences under the caller's key.
 */
#include "game/gear/blacksmith/blacksmith_tab.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "game/core/texts/localization_manager.h"
#include "game/gear/views/popup_gear_change.h"

namespace Varnholt {

constexpr float effectTime = 3;  // seconds

void BlacksmithTab::AskIfWorn(const GearData& gear, const char* question, std::function<void()> onYes) {
  // -1 stands for no owner.
  if (gear.ownerId == -1) return onYes();
  popupGearChange->Load(Localized(question), gear.ownerId, {this, std::move(onYes)});
}

void BlacksmithTab::ShowEffect() {
  // Drops the call still waiting from an earlier effect. Started at 0 and again at 2 seconds, the
  // effect lasts until 5 and isn't cut off at 3.
  HideEffect();
  vfxContainer->SetActive(true);
  After("HideEffect", effectTime);
}

void BlacksmithTab::HideEffect() {
  CancelCalls("HideEffect");
  vfxContainer->SetActive(false);
}

std::set<GameRarity> BlacksmithTab::SavedRarities(const char* key) {
  using enum GameRarity;
  const std::string saved = Preferences::GetText(key);
  if (saved.empty()) return {Common, Rare, Epic, Legendary, Mythic};
  try {
    const auto rarities = FromJson<std::vector<GameRarity>>(saved);
    return {rarities.begin(), rarities.end()};
  } catch (const DataError& error) {
    Log(std::string("Ex On Scrap Rarities: ") + error.what());
    // Replaces the text that couldn't be read, so that the next call doesn't fail on it again.
    const std::set found{Common, Rare, Epic, Legendary};
    SaveRarities(key, found);
    return found;
  }
}

void BlacksmithTab::SaveRarities(const char* key, const std::set<GameRarity>& rarities) {
  Preferences::SetText(key, ToJson(std::vector(rarities.begin(), rarities.end())));
  Preferences::FlushInBackground();
}

}  // namespace Varnholt
