#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
}

namespace Varnholt {

/// A way to the league, grey for players who aren't in it.
class LeagueBtn : public Component {
public:
  void OnEnable() override;

private:
  Ref<ImageView> btnImage;
  FIELDS(LeagueBtn, btnImage)
};

}  // namespace Varnholt
