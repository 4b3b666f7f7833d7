/*
 * Starts the cloud services one frame after the component starts, unless they are initialized by
 * then.
 */
#include "game/startup/cloud_initializer.h"

#include "game/startup/cloud_manager.h"

namespace Varnholt {

Routine CloudInitializer::InitializeInNextFrame() {
  co_await NextFrame();
  Initialize();
}

void CloudInitializer::Initialize() {
  if (!CloudManager::instance->initialized) CloudManager::instance->InitCloud();
}

}  // namespace Varnholt
