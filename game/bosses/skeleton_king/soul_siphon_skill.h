#pragma once
#include "game/bosses/skeleton_king/base_4_phase_skeleton_king_monster_skill.h"
#include "game/combat/character/damageable.h"

namespace Varnholt {

class SoulLineController;

/// Draws health out of his target, or out of all heroes, and into him: for its time, or until the target has fled.
class SoulSiphonSkill : public Base4PhaseSkeletonKingMonsterSkill {
public:
  using Base4PhaseSkeletonKingMonsterSkill::Configure;
  /// Also "numTarget"; and "duration", "percentHP" and "slowdown", which stay when missing.
  void Configure(const Value& params) override;

  void OnDisable() override { StopUsingSoulSiphon(); }

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void PutAway() override;
  Routine UseSoulSiphon();
  bool HoldTarget();
  void ShowSoulLine();
  void CauseDamageSoulSiphon();
  float PlayEndSoulSiphonAnim();
  void OnEndSoulSiphon();
  void StopUsingSoulSiphon();

  float _soulSiphonDuration = 5, _soulSiphonInterval = 1;  // seconds
  float _soulSiphonPercentHp = 0.2f;                       // of the victim's full health, each time
  float _slowdownSpeedMultiplier = 0.5f, _soulSiphonRange = 6;
  int numHero = 1;  // anything else: all who live when it begins
  Ref<Node> soulSiphonPoint;
  std::vector<Ref<SoulLineController>> soulLineController;  // one for each hero there can be
  FIELDS(SoulSiphonSkill, _soulSiphonDuration, _soulSiphonInterval, _soulSiphonPercentHp, _slowdownSpeedMultiplier,
         _soulSiphonRange, numHero, soulSiphonPoint, soulLineController)

  std::vector<Ref<IDamageable>> listTyingHero;
};

}  // namespace Varnholt
