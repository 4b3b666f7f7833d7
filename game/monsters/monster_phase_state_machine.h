#pragma once
#include "engine/assets/text_asset.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Leads the boss that it sits on through the phases of its document.
class MonsterPhaseStateMachine : public Component {
public:
  /// From the first phase on. Without `bossConfig` it keeps the document that it has.
  virtual void Init(const TextAsset* bossConfig) = 0;
};

}  // namespace Varnholt
