/*
 * Finds the row whose range of chapters holds the given one; where ranges overlap, the earlier row
 * wins.
 */
#include "game/devtools/chapters/data_chapter_cheat_config.h"

namespace Varnholt {

const ChapterCheatData* DataChapterCheatConfig::Find(int chapter) const {
  auto row = std::ranges::find_if(
      cheatData, [&](const ChapterCheatData& row) { return row.chapterMin <= chapter && chapter <= row.chapterMax; });
  return row == cheatData.end() ? nullptr : &*row;
}

}  // namespace Varnholt
