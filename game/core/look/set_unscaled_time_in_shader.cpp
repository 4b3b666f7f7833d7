/*
 * Writes the real time into a global shader parameter each frame, for all materials that read it.
 */
#include "game/core/look/set_unscaled_time_in_shader.h"

#include "engine/graphics/parameters.h"
#include "engine/time/clock.h"

namespace Varnholt {

void SetUnscaledTimeInShader::OnFrame() {
  static const Parameter unscaledTime = "_UnScaledTime";
  GlobalValues().SetFloat(unscaledTime, float(Time::Real()));
}

}  // namespace Varnholt
