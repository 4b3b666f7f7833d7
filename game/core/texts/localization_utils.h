/// The language that the settings file of this device names, for whoever keeps texts of another kind.
#pragma once
#include "engine/assets/text_asset.h"
#include "game/core/names.h"

namespace Varnholt::LocalizationUtils {

/// That of the device, "English" or "Vietnamese", until one was set.
std::string GetLanguageID();
void SetLanguageID(const std::string& id);
std::string GetLanguageVersion();
void SetLanguageVersion(const std::string& version);
/// What the data folder holds under that name, or the text that came with the game.
std::string LocalCSVText(const std::string& languageFileName, const TextAsset& textAsset);

}  // namespace Varnholt::LocalizationUtils
