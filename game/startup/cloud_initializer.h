#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class CloudManager;

/// Sets the cloud services going when the services scene stands.
class CloudInitializer : public Component {
public:
  void OnStart() override { StartRoutine(InitializeInNextFrame()); }

  virtual void Initialize();
  // For an initializer that has more to do.
  virtual void OnInitializeFailed() {}
  virtual void OnCloudReady() {}
  virtual void OnCloudInitialized(CloudManager* /*obj*/) {}
  virtual void OnRemoreConfigEndLoad() {}
  void PreInitialize() {}

private:
  Routine InitializeInNextFrame();
  FIELDS(CloudInitializer)
};

}  // namespace Varnholt
