#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Joins the static meshes of a set, once everything in it has found its place.
class RuntimeStaticBatching : public Component {
public:
  void OnStart() override;

private:
  void Combine();
  FIELDS(RuntimeStaticBatching)
  METHODS(RuntimeStaticBatching, Combine)
};

}  // namespace Varnholt
