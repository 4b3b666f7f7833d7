#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Leads on from the services scene as soon as everything in it stands.
class CloudInitializer : public Component {
public:
  void OnStart() override;

private:
  FIELDS(CloudInitializer)
};

}  // namespace Varnholt
