#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseMonster;

/// Takes a monster in hand with C, and fells it with Q.
class MonsterDebugComponent : public Component {
public:
  void OnWake() override;
  void OnFrame() override;

private:
  FIELDS(MonsterDebugComponent)

  Ref<BaseMonster> Monster;
};

}  // namespace Varnholt
