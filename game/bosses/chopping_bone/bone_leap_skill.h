#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class ChoppingSummonSkill;
class MeleeMonster;

/// The boss throws its minions at the heroes, wave after wave, each at one of them. Then it leaps itself, and nothing
/// hurts it until it has landed.
class BoneLeapSkill : public BaseSimpleMonsterSkill {
public:
  using BaseSimpleMonsterSkill::Configure;
  /// Also "BossDmg", "MinionDmg" and "numMinionLeap"; what is missing stays.
  void Configure(const Value& params) override;
  void UseSkill() override;
  /// Of the boss, or of one of its minions: hits all around the place, and the jumper can be hurt again.
  void OnJumpAttack(MeleeMonster& meleeMonster, Vec3 pos, bool isBossAtk);
  /// Marks where the boss will come down when it jumps now.
  void AnnounceLanding(Vec3 place);

  static bool IsAtDefenderMode();

private:
  void PutAway() override;
  Routine Leap();
  /// Gives how many have leapt.
  int SendWave(std::vector<Ref<BaseMonster>>& waiting);
  void Send(MeleeMonster& minion, Vec3 place);
  void Mark(Vec3 place, float time);
  void LeapAtTarget();
  void Hit(Node& target, bool isBossAtk);

  Ref<Node> landingVfxPrefab;  // pooled
  float intervalBetweenMonsterJump = 1;
  float knockbackDistance = 0.7f, knockbackTime = 0.2f;  // of a minion
  Ref<ChoppingSummonSkill> summonSkill;
  int MAX_BONE_LEAP = 6;
  float bossLeapDmgRate = 1, minionLeapDmgRate = 0.5f;
  int numMinionLeap = 3;
  float timeAttackFrame = 0.5f;  // seconds from the call to the leaps
  float timeJump = 0.5f;         // seconds for which they are marked
  FIELDS(BoneLeapSkill, landingVfxPrefab, intervalBetweenMonsterJump, knockbackDistance, knockbackTime, summonSkill,
         MAX_BONE_LEAP, bossLeapDmgRate, minionLeapDmgRate, numMinionLeap, timeAttackFrame, timeJump)

  std::vector<Ref<AOEIndicator>> marks;
};

}  // namespace Varnholt
