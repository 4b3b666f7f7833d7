#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/game_resource.h"

namespace Engine {
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// How much of something a tier pays.
class ItemRewardLeagueRank : public Component {
public:
  /// The picture may come later.
  Task<> SetData(GameResource reward);

private:
  Ref<ImageView> icon;
  Ref<Label> txtVal;
  FIELDS(ItemRewardLeagueRank, icon, txtVal)
};

}  // namespace Varnholt
