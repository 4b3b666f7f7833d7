/// What the griffin does with wind and lightning.
#pragma once
#include "game/bosses/griffin/base_griffin_skill.h"

namespace Varnholt {

class AttackBox;
class ContinuousAttackBox;

/// A wall of wind between itself and the heroes.
class KineticWallSkill : public BaseGriffinSkill {
  void ChargingPhase() override;
  void EnterSkillPhase() override;

  Ref<AttackBox> wallPrefab;
  FIELDS(KineticWallSkill, wallPrefab)

  Vec3 _wallPos{0};
  Quat _wallRot{1, 0, 0, 0};
};

/// Spheres of lightning all over the island. They don't outlast the griffin.
class PlasmaFieldSkill : public BaseGriffinSkill {
public:
  /// It rolls each time it is asked.
  bool IsSkillReady() const override { return BaseGriffinSkill::IsSkillReady() && RollsUse(); }

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void PutAway() override;
  std::vector<Vec3> ChoosePlaces() const;

  Ref<ContinuousAttackBox> thunderSpherePrefab;
  float sphereDistance = 2;  // tiles between two of them
  float sphereRadius = 1;    // of the marks that announce them
  FIELDS(PlasmaFieldSkill, thunderSpherePrefab, sphereDistance, sphereRadius)

  std::vector<Vec3> places;
  std::vector<Ref<Node>> spheres;
};

/// Lightning around its target. Its wounds call for it, once a phase has named it.
class ThunderstormSkill : public BaseGriffinSkill {
public:
  using BaseGriffinSkill::Configure;
  /// Also "minNumSummon" and "maxNumSummon"; the second never comes.
  void Configure(const Value& params) override;
  bool IsSkillReady() const override { return false; }
  /// Whether this hit calls for it. Rolls.
  bool IsDue() const { return _isInList && cooldownCounter <= 0 && RollsUse(); }

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  Routine Storm();
  Routine Strike();

  Ref<Node> lightningVfxPrefab;
  float timeSpawnNextLightning = 0.3f, timeStrike = 1;  // seconds: to the next mark, and from a mark to its lightning
  int _minNumSummon = 0, _maxNumSummon = 0;
  bool _isInList = false;
  FIELDS(ThunderstormSkill, lightningVfxPrefab, timeSpawnNextLightning, timeStrike, _minNumSummon, _maxNumSummon,
         _isInList)
};

}  // namespace Varnholt
