#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

struct TooltipConfigDTO {
  int id = 0;
  std::string text;            // or its key in the text table
  std::string displayChapter;  // "1,2,3": chapters in which it helps; empty for all

  bool HasChapter() const { return !displayChapter.empty(); }
  bool ContainsChapter(std::string_view chapterId) const;
  FIELDS(TooltipConfigDTO, id, text, displayChapter)
};

struct TooltipConfig {
  std::vector<TooltipConfigDTO> tooltips;
  FIELDS(TooltipConfig, tooltips)
};

namespace TooltipLoader {
/// All tips of the game, read once. None when the table is missing.
const std::vector<TooltipConfigDTO>* Load();
}  // namespace TooltipLoader

}  // namespace Varnholt
