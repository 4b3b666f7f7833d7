/// What KaBone does with its bombs, besides shooting them.
#pragma once
#include "game/monsters/skills/base_4_phase_monster_skill.h"

namespace Varnholt {

class KaBoneBoss;
class KaBoneRollingBoom;

/// Takes its damage from its phase.
class KaBoneBombSkill : public Base4PhaseMonsterSkill {
public:
  using Base4PhaseMonsterSkill::Configure;
  /// Also "rateDmg".
  void Configure(const Value& params) override;
  void SetData(const SkillData& data) override;

protected:
  KaBoneBoss& Boss() const;
  void ChargingPhase() override;
  void CastAttackPhase() override;
  void FaceNearestHero();

  float radius = 0, rateDmg = 0;
  FIELDS(KaBoneBombSkill, radius, rateDmg)
};

/// It goes off itself, and is blown to another place. Nothing hurts it while it swells.
class KaBoneKaBoomAttack : public KaBoneBombSkill {
private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;
  void PutAway() override;
  Routine GoOff();

  LayerMask heroLayer;
  float jumpRadius = 5;  // around its target
  float knockbackDistance = 5, knockbackTime = 0.5f;
  Ref<Node> explosionVfxPrefab;
  float explosionScale = 1;
  Ref<Node> chargingExplosionVFX;  // an inactive child
  FIELDS(KaBoneKaBoomAttack, heroLayer, jumpRadius, knockbackDistance, knockbackTime, explosionVfxPrefab,
         explosionScale, chargingExplosionVFX)
};

/// Rolls bombs down lanes that it has marked.
class KaBoneLaneSkill : public KaBoneBombSkill {
protected:
  /// Degrees from where it faces.
  virtual std::vector<float> Lanes() const = 0;
  virtual const Ref<KaBoneRollingBoom>& Bomb() const = 0;
  virtual float Pause() const = 0;
  virtual void Arm(KaBoneRollingBoom& /*bomb*/) {}
  void ChargingPhase() override;
  void CastAttackPhase() override;

  float length = 0;  // of a lane; `radius` is its width
  float timeAutoExplosion = 2.5f;
  FIELDS(KaBoneLaneSkill, length, timeAutoExplosion)

private:
  Routine Launch();

  Quat dirAttack{1, 0, 0, 0};
};

/// Three at the squad, side by side.
class KaBoneRollingBoomAttack : public KaBoneLaneSkill {
private:
  std::vector<float> Lanes() const override { return {-disRo, 0, disRo}; }
  const Ref<KaBoneRollingBoom>& Bomb() const override { return _boulderPrefab; }
  float Pause() const override { return delay; }
  void ChargingPhase() override;
  void EnterSkillPhase() override;

  float disRo = 4.5f;  // degrees between two
  float delay = 0.3f;  // seconds between two
  Ref<KaBoneRollingBoom> _boulderPrefab;
  FIELDS(KaBoneRollingBoomAttack, disRo, delay, _boulderPrefab)
};

/// All around.
class KaBoneShowTimeAttack : public KaBoneLaneSkill {
public:
  KaBoneShowTimeAttack() { timeAutoExplosion = 3; }

private:
  std::vector<float> Lanes() const override;
  const Ref<KaBoneRollingBoom>& Bomb() const override { return ultimateBombPrefab; }
  float Pause() const override { return interval; }
  void Arm(KaBoneRollingBoom& bomb) override;
  void ChargingPhase() override;
  void EnterSkillPhase() override;

  int numBomb = 8;
  float interval = 0.1f;  // seconds between two
  float vfxExplosionScale = 1.2f, explosionRadius = 6.5f, rollingBombSpeed = 10;
  Ref<KaBoneRollingBoom> ultimateBombPrefab;
  FIELDS(KaBoneShowTimeAttack, numBomb, interval, vfxExplosionScale, explosionRadius, rollingBombSpeed,
         ultimateBombPrefab)
};

}  // namespace Varnholt
