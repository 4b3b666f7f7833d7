#pragma once
#include "game/combat/projectiles/arrow_attack_box.h"

namespace Varnholt {

/// A spirit that swerves toward a point, spirals onto it, and slows whom it hits.
class EvilSpiritsAttack : public ArrowAttackBox {
public:
  void SetDataEvilSpirits(float slowDownRate, float slowDownTime, float speedMove);
  void MoveBezier(Vec3 startPos, Vec3 endPos) { SetBezierPath(startPos, endPos); }
  void SetBezierPath(Vec3 start, Vec3 target, float curvature = 1);
  void OnArrive() { Explore(); }

  void OnFrame() override;

protected:
  void InitOnSetData() override { StartRoutine(IEDestroyAfterMaxTimeMove(timeAutoDestroy)); }
  void OnHitTarget(IDamageable& dmgAble, Vec3 contactPoint, bool isSkill) override;

private:
  Vec3 PathAt(float share) const;
  Routine Spin();

  float curveStrength = 5;  // how far to the side its path is drawn
  float timeAutoDestroy = 10;
  float spinStartT = 0.82f;  // share of its path
  float spinDuration = 0.6f, spinTurns = 2;
  float spinRadiusFactor = 0.15f;  // times the distance it came
  float endScaleFactor = 0.25f;
  FIELDS(EvilSpiritsAttack, curveStrength, timeAutoDestroy, spinStartT, spinDuration, spinTurns, spinRadiusFactor,
         endScaleFactor)

  Vec3 p0{0}, p1{0}, p2{0};
  float t = 0;
  bool isOnPath = false;
  float slowDownRate = 0, slowDownTime = 0;
};

}  // namespace Varnholt
