#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Lies over the whole screen while an ad plays there.
class VideoCard : public Component {
public:
  void OnStart() override;

private:
  void Cover(bool isCovered);

  Ref<Node> card;
  FIELDS(VideoCard, card)
};

}  // namespace Varnholt
