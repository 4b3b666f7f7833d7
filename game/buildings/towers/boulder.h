#pragma once
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

class BoulderBurnTrigger;
class TriggerChecker;
class Ziggurat;

/// Rolls straight on until it meets a hero or a wall, or the ground ends.
class Boulder : public Component {
public:
  static constexpr float rollsWithin = 0.5f;  // metres beside the ground

  void Init(Ziggurat& ziggurat, float damage);

  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  void CheckOnGround();
  void CheckDmg(Collider& other);

  Ref<Node> renderer;  // turns as it rolls
  float moveSpeed = 5;
  float rotateSpeed = 360;  // degrees a second
  Ref<BoulderBurnTrigger> burnTrigger;
  Ref<TriggerChecker> attackerChecker;
  Ref<Node> explosionPrefab;
  FIELDS(Boulder, renderer, moveSpeed, rotateSpeed, burnTrigger, attackerChecker, explosionPrefab)
  METHODS(Boulder, CheckOnGround)

  Ref<Ziggurat> _ziggurat;
  float _damage = 0, _rotation = 0;
};

}  // namespace Varnholt
