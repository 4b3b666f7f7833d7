#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

ENUM(MoveType, Snaky, Spiral)

/// Swings around the straight way that it was shot along, without turning.
class CurvingAttackBox : public ArrowAttackBox {
public:
  void OnFrame() override;

protected:
  void InitOnSetData() override;

  float amplitude = 2;         // metres
  float frequency = 1;         // radians a second
  float timeAutoDestroy = 10;  // seconds

private:
  MoveType typeM = MoveType::Snaky;
  FIELDS(CurvingAttackBox, amplitude, frequency, typeM, timeAutoDestroy)

  Vec3 _straightPosition{0};
};

}  // namespace Varnholt
