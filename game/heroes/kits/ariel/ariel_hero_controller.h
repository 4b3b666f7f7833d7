#pragma once
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

class ArielFireBallSkill;
class ArielManaBurstAttack;
class ArielManaBurstSkillConfig;
class ArielScorchingRaySkill;
class ArrowAttackBox;
class MageSupport;
class SpreadArrowAttackBox;
class WingsOfFlameSkill;
struct ArielManaBurstSkillLevel;

/// The fire mage. Her skills are fire ball, scorching ray, wings of flame, and holy flame, which may leave a turret.
/// With mana burst, shots call a ring of orbs that fly at her target.
class ArielHeroController : public BaseHeroController, public IMageClass {
public:
  /// None when another skill sits in its place.
  ArielFireBallSkill* GetFireBallSkill() const;
  Vec3 StaffPosition() const { return bow->Position(); }
  /// In the order in which they are drawn from.
  Skills GetListSkill() override { return {skill3, skill1, skill2, ultimateSkill}; }

  void NormalAttack() override;
  void LogicOnAttackFrame() override;
  void CancelAttackInvoke() override;
  void Dead(DeathType deathType = DeathType::Normal) override;
  void UnloadStuffWhenChangeStage() override;

  void CheckAndUnlockAbilitySkill() override;
  /// The first burst comes after one full cooldown.
  void LearnManaBurst(const ArielManaBurstSkillLevel& row);

  /// Nothing hurts her, and her shield shows it.
  void Protect(bool on);
  void SetActiveShiedSkill(bool active) { shield->SetActive(active); }
  /// 0 while she holds a ray, 1 when she lets go.
  void SetAnimatorVal(int val);

  // ---- ariel_hero_cards.cpp
  void UnlockNormalAttackExtend(float rateDmg, int countSpawn, float angle);
  void UnlockFireBall();
  /// The burning ground that fire balls leave. The range is in tiles.
  void UnlockFireBall2(float timeAttack, float timeInterval, float rate, float range);
  void UnlockFireBallAdditional(float rate, AdditionalCardType additionalCardType);
  void ActiveFireBallMythic(float additionalCooldown, float customMythicDmgRate);
  void ActiveFireAll(float cooldown, float seconds) { ActiveCrazyMode(*skill1, cooldown, seconds); }
  void UnlockScorchingRay();
  /// A factor on the time over which its damage is spread.
  void UnlockScorchingRay2(float valRate);
  void UnlockScorchingRayMythic(float additionalCooldown, float customMythicDmgRate);
  void UnlockScorchingRayAdditional(float rate, AdditionalCardType additionalCardType);
  void ActiveScorchingRayMythic(float additionalCooldown, float customMythicDmgRate);
  void ActiveUnlimitedBeamCard(float cooldown, float seconds, float rateDmg, float rotateSpeed);
  void ActiveUnlimitedBeamForDebug();
  void UnlockWingsOfFlame();
  void UnlockWingsOfFlameSignature(float scale);
  void UnlockWingsOfFlameAdditional(float rate, AdditionalCardType additionalCardType);
  void ActiveWingsOfFlameMythic(float additionalCooldown, float customMythicDmgRate);
  void UnlockHolyFlame();
  void UnlockHolyFlame2(float speed, float time, float range, float rateDmg);
  void ActiveHolyFlameMythic(float additionalCooldown, float customMythicDmgRate);
  void SetMageData(float atk, float radius) override;

  void UnlockSignatureDefaultSkill() override;
  void UnlockEpicSkill() override;
  void UnlockDefaultSkillToTestBoss() override;

  // At once, whether they are ready or not.
  void UseWingFlame();
  void UseUltiamte();

  void OnStart() override;
  void OnFrame() override;

private:
  void Shoot(const Ref<Node>& impactVFX);
  void Burst();
  ArielManaBurstAttack* NewOrb(float angle);
  void Forget(ArielManaBurstAttack* orb);
  void OnEndStun() override;

  Ref<Node> bow;  // the tip of her staff
  Ref<ArrowAttackBox> prefabNormalAttack;
  Ref<SpreadArrowAttackBox> prefabNormalAttackUpgrade;
  Ref<Node> shield;
  Ref<Node> normalAttackImpactVFX, castVFXPrefab;
  Ref<Node> castParent;
  Ref<Node> heroVisualObj;  // straightened after a stun
  Ref<ArielManaBurstSkillConfig> arielManaBurstSkillConfig;
  Ref<Node> impactVfxPrefabManaBurst;
  Ref<ArielManaBurstAttack> arielManaBurstAttack;
  Ref<Node> parentListManaBurst;  // where orbs wait
  float testDuration = 5;         // seconds of the developers' frenzy
  FIELDS(ArielHeroController, bow, prefabNormalAttack, prefabNormalAttackUpgrade, shield, normalAttackImpactVFX,
         castVFXPrefab, castParent, heroVisualObj, arielManaBurstSkillConfig, impactVfxPrefabManaBurst,
         arielManaBurstAttack, parentListManaBurst, testDuration)
  METHODS(ArielHeroController, ActiveUnlimitedBeamForDebug, UseUltiamte, UseWingFlame)

  Ref<MageSupport> mageSupport;

  bool isUnlockManaBurst = false;
  float rateActiveManaBurst = 0, rateDmgAoeManaBurst = 0;
  float rangeAoeManaBurst = 0, speedManaBurst = 0, rangeManaBurst = 0;  // metres
  int amountManaBurst = 0;                                              // in a full ring
  float cooldownManaBurst = 0, timeManaBurst = 0;                       // seconds: in full, and left
  std::vector<Ref<ArielManaBurstAttack>> listManaBurst;

  // What splits from the shots of the signature attack.
  float rateDmgSpawmMoreTime = 0, angleSpawnMore = 0;
  int countSpawnMore = 0;
};

}  // namespace Varnholt
