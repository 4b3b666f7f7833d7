#pragma once
#include "game/monsters/bones/sha_man.h"

namespace Varnholt {

class ShamanAnimatorController;
class ShamanBossHandOfDesert;
class ShamanBossSandIllusion;
class ShamanBossSandTornado;

/// Shoots fans of arrows that split, and now and then raises a tornado instead.
class ShamanBoss : public ShaMan {
public:
  ShamanAnimatorController& AnimatorControl() const;
  /// How many arrows a shot has.
  void SetNormalAttackNumTarget(int numTarget) { _spreadAmount = numTarget; }
  /// Not in the middle of another attack, unless that is ignored.
  void UseHandDesert(bool ignoreAttackStatus);
  void SetHandOfDesertTimeCharging(float seconds);
  void SetHandOfDesertDmg(float rate);

  void NormalAttack() override;
  void LogicOnAttackFrame() override;
  void ResetForReuse() override;

protected:
  ArrowAttackBox* SpawnArrow(Vec3 direction) override;

private:
  float spreadAngle = 20;  // degrees between two arrows
  Ref<ShamanBossHandOfDesert> handDesertSkill;
  // May be none.
  Ref<ShamanBossSandTornado> sandTornadoSkill;
  Ref<ShamanBossSandIllusion> sandIllusionSkill;
  FIELDS(ShamanBoss, spreadAngle, handDesertSkill, sandTornadoSkill, sandIllusionSkill)

  int _spreadAmount = 1;
};

/// Each of its arrows splits three ways.
class ShamanMega : public ShaMan {
  ArrowAttackBox* SpawnArrow(Vec3 direction) override;

  FIELDS(ShamanMega)
};

}  // namespace Varnholt
