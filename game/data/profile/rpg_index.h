#pragma once
#include "engine/reflection/type.h"
#include "game/core/names.h"

namespace Varnholt {

/// A place in the campaign. `index` counts the stages of all chapters; before the first stage it is -1, after the last
/// one the number of stages.
struct RpgIndex {
  int chapter = 0, stage = 0;  // from 0
  int index = 0;
  int chapterStageCount = 0;
  bool isPlaceHolder = false;

  RpgIndex() = default;
  RpgIndex(int index, int chapter, int stage, int chapterStageCount)
      : chapter(chapter), stage(stage), index(index), chapterStageCount(chapterStageCount), isPlaceHolder(index == 0) {}

  /// A stage that the chapter doesn't have gives its last one.
  static RpgIndex LoadIndex(int chapter, int stage);
  static RpgIndex LoadIndex(int index);

  int CompareTo(const RpgIndex& other) const { return index - other.index; }
  bool operator==(const RpgIndex& other) const { return index == other.index; }
  /// "2.4"
  std::string ToString() const;

  FIELDS(RpgIndex, chapter, stage, index, chapterStageCount, isPlaceHolder)
};

}  // namespace Varnholt
