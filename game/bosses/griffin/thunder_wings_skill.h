#pragma once
#include "game/bosses/griffin/base_griffin_skill.h"

namespace Varnholt {

class ArrowAttackBox;
class ThunderWingsPhase2Skill;

/// A tornado in each of `minTarget` directions; then lightning runs along the same ways.
class ThunderWingsSkill : public BaseGriffinSkill {
public:
  struct SpawnData {
    Vec3 position{0};
    Quat rotation{1, 0, 0, 0};
  };

  /// All around that object, the first straight ahead.
  static std::vector<SpawnData> StarAround(const Node& center, int directions, float distance);
  /// It rolls each time it is asked.
  bool IsSkillReady() const override { return BaseGriffinSkill::IsSkillReady() && RollsUse(); }

private:
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  void CastAttackPhase() override;

  Ref<ThunderWingsPhase2Skill> thunderWingsPhase2Skill;
  Ref<ArrowAttackBox> tornadoPrefab;
  float spawnDistance = 1, indicatorWidth = 1;
  FIELDS(ThunderWingsSkill, thunderWingsPhase2Skill, tornadoPrefab, spawnDistance, indicatorWidth)

  std::vector<SpawnData> _spawnDatas;
};

/// `unitSpawnNo` waves of lightning, each farther out than the one before. Only the tornadoes call for it.
class ThunderWingsPhase2Skill : public BaseGriffinSkill {
  void ChargingPhase() override;
  void EnterSkillPhase() override;
  Routine RunOut();

  Ref<Node> lightningVfxPrefab;
  float spawnDistance = 1, damageRadius = 1;
  float timeSpawnLightning = 0.2f;  // seconds from wave to wave
  FIELDS(ThunderWingsPhase2Skill, lightningVfxPrefab, spawnDistance, damageRadius, timeSpawnLightning)

  std::vector<ThunderWingsSkill::SpawnData> _spawnDatas;
};

}  // namespace Varnholt
