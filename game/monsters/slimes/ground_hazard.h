#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Sits on a puddle, a cloud or a fire that a slime has left: it dries up in its last moment, and at once when the
/// stage is won.
class GroundHazard : public Component {
public:
  /// That object goes after so many seconds, with or without this component.
  static void Remove(Node& hazard, float seconds);

  void OnFrame() override;

private:
  FIELDS(GroundHazard)

  std::optional<float> secondsLeft;
};

}  // namespace Varnholt
