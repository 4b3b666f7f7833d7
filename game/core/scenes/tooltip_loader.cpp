/*
 * Reads the tips from their table on the first call and keeps them for later ones; a missing table
 * isn't remembered, so the next call looks again.
 */
#include "game/core/scenes/tooltip_loader.h"

#include "engine/assets/text_asset.h"
#include "engine/base/log.h"
#include "engine/reflection/static.h"

namespace Varnholt {

static constexpr const char* table = "Configs/tooltips";
static Static<std::optional<TooltipConfig>> database;

/// Between commas exactly as it is: " 4" is not "4".
bool TooltipConfigDTO::ContainsChapter(std::string_view chapterId) const {
  // Of "1,12" chapter 2 isn't part: ",1,12," holds no ",2,".
  return ("," + displayChapter + ",").find("," + std::string(chapterId) + ",") != std::string::npos;
}

const std::vector<TooltipConfigDTO>* TooltipLoader::Load() {
  if (*database) return &(*database)->tooltips;
  if (!AssetExists<TextAsset>(table)) {
    LogError("Tooltip JSON not found!");
    return nullptr;
  }
  *database = ReadTable<TooltipConfig>(table);
  return &(*database)->tooltips;
}

}  // namespace Varnholt
