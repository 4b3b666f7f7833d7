#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;
class TriggerChecker;

/// Flies straight on through all enemies, until it meets a wall. Whoever makes one says what it does, and for whom.
class ArielMythicFireBall : public Component {
public:
  float damage = 0;
  Ref<BaseHeroController> owner;

  void OnStart() override;
  void OnFrame() override;

private:
  void OnTouch(Collider& other);

  float moveSpeed = 0;  // metres a second
  Ref<TriggerChecker> attackerChecker;
  FIELDS(ArielMythicFireBall, moveSpeed, attackerChecker)
};

}  // namespace Varnholt
