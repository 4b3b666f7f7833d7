#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Leads on from the services scene once the remote values are there, or won't come.
class CloudInitializer : public Component {
public:
  void OnStart() override { StartRoutine(LeadOn()); }

private:
  Routine LeadOn();
  FIELDS(CloudInitializer)
};

}  // namespace Varnholt
