#pragma once
#include "engine/routines/task.h"
#include "game/map/themes/prop_config.h"

namespace Varnholt {

/// Lays the sea of a theme around the island of a battle. Nobody needs to await it: when it fails, the island lies
/// without one. Where `height` is none, it lies as the theme says.
Task<> GenerateSurround(Ref<Node> map, Ref<PropConfig> props, std::optional<float> height);

}  // namespace Varnholt
