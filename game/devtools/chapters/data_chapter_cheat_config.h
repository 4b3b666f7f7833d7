#pragma once
#include "engine/assets/asset.h"
#include "game/core/names.h"

namespace Varnholt {

struct ChapterCheatData {
  int chapterMin = 1, chapterMax = 1;  // from 1, both included
  int numHero = 1, levelRequest = 1;
  FIELDS(ChapterCheatData, chapterMin, chapterMax, numHero, levelRequest)
};

/// How many heroes a chapter wants, and at which level.
class DataChapterCheatConfig : public Asset {
public:
  std::vector<ChapterCheatData> cheatData;
  /// Of that chapter; none for one that nobody wrote a row for.
  const ChapterCheatData* Find(int chapter) const;
  FIELDS(DataChapterCheatConfig, cheatData)
};

}  // namespace Varnholt
