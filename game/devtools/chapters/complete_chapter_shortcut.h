#pragma once
#include "engine/assets/asset.h"
#include "game/data/game_resource.h"

namespace Varnholt {

enum class FeatureUnlock : int {};

/// A stage to jump to.
struct CompleteChapterShortcutData {
  int id = 0;
  std::string name;
  int rpgLevel = 1, rpgRound = 1;     // the chapter and the stage, from 1
  std::vector<GameResource> rewards;  // that the way there pays; a jump doesn't
  FeatureUnlock featureUnlock{};

  void Execute() const;
  FIELDS(CompleteChapterShortcutData, id, name, rpgLevel, rpgRound, rewards, featureUnlock)
};

/// The first and the last stage of every chapter.
class CompleteChapterShortcut : public Asset {
public:
  std::vector<CompleteChapterShortcutData> data;
  FIELDS(CompleteChapterShortcut, data)
};

}  // namespace Varnholt
