#pragma once
#include "game/monsters/lich.h"

namespace Varnholt {

class LichGreaterBlinkSumon;
class LichNormalAttackSkill;
class LichSumonMinionSkill;

/// What he forgets between two lives.
struct LichBossLife {
  float originMoveSpeed = 0;  // 0 before his first frame
};

/// The lich as a boss. His skulls leave as a fan, he calls the dead as soon as he has come, and answers each phase
/// change: the second with a blink, the third by hurrying.
class LichBossController : public Lich, public LichBossLife {
public:
  bool doubleSize = false, isBurnAttack = false;  // his skulls

  /// He gathers a spell.
  void Charge();
  void EndCharge();

  void OnChangeLevel(int level) override;
  /// The ranges of his skills are metres.
  float GetAttackRange() override;
  void Attack() override;
  void LogicOnAttackFrame() override;
  void EndAttackNew() override;
  void Dead(DeathType deathType = DeathType::Normal) override;

  void ResetForReuse() override { Lich::ResetForReuse(), LichBossLife::operator=({}); }
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;

protected:
  void LogicOnAttackFrameMelee() override;
  bool IsAttackRanged() const override { return !isMeele; }
  /// The whole fan; gives none of it.
  ArrowAttackBox* SpawnArrow(Vec3 direction) override;

private:
  void InitSkills();
  void AnswerKeys();
  void ChooseSpeed();

  bool isMeele = false;           // he swings at his target instead
  Ref<AttackBox> meeleAttackBox;  // on an inactive child; may be none
  Ref<Node> meeleAttackVFX, chargeVFX;
  Ref<LichNormalAttackSkill> lichNormalAttackSkill;
  Ref<LichSumonMinionSkill> lichSumonMinionSkill;
  Ref<LichGreaterBlinkSumon> lichSumonBlinkSkill;
  // For developers' keys.
  Ref<BaseSimpleMonsterSkill> lichPoisonRingSkill, lichCalamitousWaveSkill, lichChargeAttackSkill;
  FIELDS(LichBossController, doubleSize, isBurnAttack, isMeele, meeleAttackBox, meeleAttackVFX, chargeVFX,
         lichNormalAttackSkill, lichSumonMinionSkill, lichSumonBlinkSkill, lichPoisonRingSkill, lichCalamitousWaveSkill,
         lichChargeAttackSkill)
  METHODS(LichBossController, InitSkills)
};

}  // namespace Varnholt
