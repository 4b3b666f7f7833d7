#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// One of the sheets over the sandbox, of which only one is open at a time. It lies over the other tools, but behind
/// whatever the battle itself shows and asks.
class SandboxSheet : public Component {
public:
  void OnEnable() override;
  void OnFrame() override;

private:
  FIELDS(SandboxSheet)
};

}  // namespace Varnholt
