/*
 * Waits two seconds after the start, then passes its node to BatchStatic, once.
 */
#include "game/core/look/runtime_static_batching.h"

#include "engine/graphics/meshes/static_batch.h"

namespace Varnholt {

constexpr float secondsUntilComplete = 2;

void RuntimeStaticBatching::OnStart() { After("Combine", secondsUntilComplete); }
void RuntimeStaticBatching::Combine() { BatchStatic(*node); }

}  // namespace Varnholt
