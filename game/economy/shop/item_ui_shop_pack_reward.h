#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/game_resource.h"

namespace Engine {
class ImageView;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

/// One of the things that are in a pack.
class ItemUIShopPackReward : public Component {
public:
  /// With `setSize` the icon is as large as its picture. Only the picture may come later.
  Task<> SetData(GameResource rs, bool setSize);

private:
  Ref<ImageView> iconRw;
  Ref<Panel> bgReward;  // may be missing
  Ref<Label> txtRwValue;
  FIELDS(ItemUIShopPackReward, iconRw, bgReward, txtRwValue)
};

}  // namespace Varnholt
