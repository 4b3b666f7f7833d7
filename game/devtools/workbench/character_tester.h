#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;
class JumpController;

/// Y makes a hero leap ahead, T lets it strike. Holding back with U, it only leaps.
class CharacterTester : public Component {
public:
  Ref<BaseHeroController> baseHeroController;
  Ref<JumpController> jumpController;

  void TestJump();
  void OnFrame() override;

private:
  Vec3 targetPosition{0};
  float jumpDistance = 0;  // metres from where the tester stands
  FIELDS(CharacterTester, baseHeroController, jumpController, targetPosition, jumpDistance)
  METHODS(CharacterTester, TestJump)
};

}  // namespace Varnholt
