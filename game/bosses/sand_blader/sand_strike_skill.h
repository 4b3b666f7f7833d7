#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class ArrowAttackBox;

/// Sends a wave of sand along the ground, which slows down whomever it hits.
class SandStrikeSkill : public BaseSimpleMonsterSkill {
public:
  void SetData(const SkillData& data) override;
  void UseSkill() override;

private:
  Routine Strike();
  void SpawnSandWave();
  void PutAway() override;

  Ref<ArrowAttackBox> sandWavePrefab;  // pooled
  Ref<Node> waveSpawner;
  Ref<Node> effectVfxPrefab;     // on those whom it has slowed down
  float timeFrameAttack = 0.5f;  // seconds
  float radius = 1;              // half the width of the mark
  FIELDS(SandStrikeSkill, sandWavePrefab, waveSpawner, effectVfxPrefab, timeFrameAttack, radius)

  Ref<AOEIndicator> mark;
};

}  // namespace Varnholt
