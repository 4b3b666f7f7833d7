#pragma once
#include "engine/physics/collider.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseMonster;

/// A zone in which monsters walk and strike more slowly.
class IceBearAura : public Component {
public:
  float SpeedMultiplier() const { return speedMultiplier; }
  /// Those who are in it heed that at once.
  void SetSpeedMultiplier(float multiplier);
  /// All get their pace back.
  void Reset();

  void OnContactEnter(Collider& other) override;
  void OnContactExit(Collider& other) override;
  void OnDisable() override { Reset(); }

private:
  void SlowMonster(BaseMonster& monster);
  void ResetMonster(BaseMonster& monster);

  float speedMultiplier = 1;
  FIELDS(IceBearAura, speedMultiplier)

  std::vector<Ref<BaseMonster>> monsters;
};

}  // namespace Varnholt
