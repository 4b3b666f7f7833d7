#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Plays the first clip of its object.
class PlayAnimation : public Component {
public:
  void OnStart() override;

private:
  FIELDS(PlayAnimation)
};

}  // namespace Varnholt
