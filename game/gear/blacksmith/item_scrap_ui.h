#pragma once
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Engine {
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// One currency that scrapping brings.
class ItemScrapUI : public Component {
public:
  /// Only the picture may come later.
  void SetData(const GameResource& resource);

private:
  Task<> LoadIcon(GameResource resource);

  Ref<ImageView> iconShard;
  Ref<Label> txtAmount;
  FIELDS(ItemScrapUI, iconShard, txtAmount)

  int currencyShown = 0;
};

}  // namespace Varnholt
