/*
 * Waits for the remote values, sorts their levels by memory and applies one of them. A stored
 * setting that fits the list goes before the memory of the device. Whichever way a level is
 * chosen, SwitchQualityByLevel stores it and hands it to the renderer.
 */
#include "game/core/look/quality_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/graphics/quality.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/data/saves/player_prefs_data.h"

namespace Varnholt {

static Quality Drawing(const QualityLevel& level) {
  Quality quality = level.enableOutline ? Quality() : Quality::Low();
  if (!level.enableOutline) quality.shadowSize = 0;
  quality.outlines = level.enableShadows;
  if (!level.enableShadows) quality.samples = 1;
  return quality;
}

// An empty list or a DataError while reading leads to the built-in text. An error in that one is
// not caught here, but goes on to the caller.
static std::vector<QualityLevel> ReadLevels(std::string_view remote, std::string_view builtIn) try {
  auto levels = FromJson<std::vector<QualityLevel>>(remote);
  if (levels.empty()) throw DataError("there is no level in it");
  return levels;
} catch (const DataError& error) {
  LogError(std::string("The remote value qualitySettings is of no use: ") + error.what());
  return FromJson<std::vector<QualityLevel>>(builtIn);
}

void QualityManager::OnWake() {
  Singleton::OnWake();
  if (IsSingleton()) ChooseOnceLoaded();
}

Task<> QualityManager::ChooseOnceLoaded() {
  int vram = Device::VideoMemory();
  // Copied before the wait, as the fallback for when the loaded values turn out useless.
  const std::string builtIn = Qov::RemoteConfigSDK::Values().qualitySettings;  // nothing has been fetched yet
  co_await Until(
      [this] { return !IsAlive() || (Qov::RemoteConfigSDK::Exists() && Qov::RemoteConfigSDK::Instance()->loaded); });
  // The manager may have died during the wait, so no member may be touched before this.
  if (!IsAlive()) co_return;
  levels = ReadLevels(Qov::RemoteConfigSDK::Values().qualitySettings, builtIn);
  sorted = levels;
  std::stable_sort(sorted.begin(), sorted.end(), [](auto& a, auto& b) { return a.vram > b.vram; });
  SwitchQualityByVram(vram);
  isDoneInit = true;
}

void QualityManager::SwitchQualityByVram(int vram) {
  int quality = PlayerPrefsData::GetQualitySetting();
  if (quality < 0 || quality >= int(sorted.size())) {
    // The list falls in memory, so the first match is the best: of 4000, 2000 and 0, a device with
    // 3000 gets index 1.
    auto affordable = std::find_if(sorted.begin(), sorted.end(), [&](auto& one) { return one.vram <= vram; });
    // Without an affordable level the present one stays, and nothing is stored.
    if (affordable == sorted.end()) return;
    quality = int(affordable - sorted.begin());
  }
  SwitchQualityByLevel(quality);
}

void QualityManager::SwitchQualityByLevel(int quality) {
  // An index out of range throws here, before anything is stored.
  level = sorted.at(quality);
  PlayerPrefsData::SetQualitySetting(quality);
  SetQuality(Drawing(*level));
}

}  // namespace Varnholt
