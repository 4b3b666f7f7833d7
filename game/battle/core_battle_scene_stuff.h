#pragma once
#include "game/core/singleton.h"

namespace Engine {
class VirtualCamera;
}

namespace Varnholt {

class BattleCameraConfiner;

/// What every battle scene begins with: the camera that follows the squad, and a place for all that a battle brings
/// forth.
class CoreBattleSceneStuff : public FastSingleton<CoreBattleSceneStuff> {
public:
  Ref<Node> environmentRoot;  // parent of projectiles, effects and puddles
  Ref<BattleCameraConfiner> confiner;

  /// None outside a battle.
  static Node* EnvironmentRoot() { return instance ? instance->environmentRoot.Get() : nullptr; }
  void SetCamFollowTarget(Node* target);

private:
  Ref<VirtualCamera> virtualCamera;
  FIELDS(CoreBattleSceneStuff, environmentRoot, confiner, virtualCamera)
};

}  // namespace Varnholt
