/*
 * Publishes the clock's real time each frame as a global float for shaders.
 */
#include "game/core/set_unscaled_time_in_shader.h"

#include "engine/graphics/parameters.h"
#include "engine/time/clock.h"

namespace Varnholt {

void SetUnscaledTimeInShader::OnFrame() { GlobalValues().SetFloat("_UnScaledTime", float(Time::Real())); }

}  // namespace Varnholt
