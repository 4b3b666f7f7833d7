#pragma once
#include "game/combat/character/base_character_controller.h"
#include "game/data/heroes/skill_data.h"
#include "game/heroes/classes/hero_classes.h"
#include "game/heroes/hero_attack_logic.h"
#include "game/heroes/skills/hero_ingame_skill_manager.h"

namespace Engine {
class NavAgent;
}

namespace Varnholt {

class BaseCard;
class BaseHeroLevelUpAbility;
class CharacterAttackChecker;
class HeroAbilityUnlockByLevelConfig;
class HeroBattleParticlePlayer;
class HeroCollectItem;
class HeroMovementInGroupController;
class HeroStasController;
class VFXPoolItemSO;
struct GearBuff;
enum class SPEED_TYPE : int;

/// A hero in battle: a character with skills, gear and cards, who walks with the squad and fights alone when nobody
/// steers. Each hero's kit is a subclass. The squad's virtual leader is one too, without health, skills or effects.
class BaseHeroController : public BaseCharacterController, public IKnockbackable {
public:
  using Skills = HeroIngameSkillManager::Skills;

  std::vector<HeroClassType> heroClassTypes;
  Ref<HeroSkillConfig> heroSkillConfig;  // its own copy, whose rows its skills share: cards show in both
  Ref<BaseHeroSkill> skill1, skill2, skill3, ultimateSkill;
  std::unique_ptr<HeroIngameSkillManager> skillManager;  // a new one with every load of the stats
  Ref<HeroMovementInGroupController> heroMovementInGroupController;
  Ref<HeroBattleParticlePlayer> heroBattleParticlePlayer;
  bool isNPC = false;  // fights beside the squad, but is none of the player's team
  bool isControlByJoyStick = false;
  std::function<void(IDamageable* target, Quat rotation)> onCastNormalAttackEffect;
  Event<> onAttack;  // after each attack that the skill manager chose

  HeroAttackLogic* GetHeroAttackLogic() const;
  HeroStasController* GetHeroStasController() const;
  NavAgent* Agent() const;
  Vec3 FormationPosition() const;
  float MaxHP() const { return maxHP; }
  float GetCurrentHp() const;
  float GetCurrentHealth() const { return GetCurrentHp(); }
  const std::string& LastAttackerName() const { return lastAttackerName; }

  // ---- base_hero_controller_loading.cpp
  /// Once, between waking and starting. Those who fight hand to hand look for enemies with the squad's `atkChecker`.
  void Init(int heroId, int heroLevel, GameLimitBreak heroLimitBreak, CharacterAttackChecker* atkChecker, bool isNpc);
  /// With gear and start cards. Locks all skills again.
  void LoadCharacterStats(int level, GameLimitBreak limitBreak, const CharacterStasConfig* newConfig = nullptr,
                          bool isNpc = false) override;
  void ApplyCardDataToHero(BaseCard* card);
  /// When the fight starts.
  void LoadHeroGearSetEffect();
  /// 0 while the ability is closed.
  int GetUnlockedAbilityLevel(int heroLevel) const;
  /// At its level in the player's collection; at its `level` where there is no collection.
  int AbilityLevel() const;
  /// The row of a kit's table for that; none while the ability is closed.
  template <class Row>
  const Row* AbilityRow(const std::vector<Row>& rows) const {
    const auto row = std::ranges::find(rows, AbilityLevel(), &Row::level);
    return row == rows.end() ? nullptr : &*row;
  }
  void SetCustomLevel(int customLevel, GameRarity rarity);

  // ---- base_hero_controller_upgrades.cpp: what cards, gear and relics do
  void IncreaseAtkSpeed(float percentBuff, bool isShowEff);
  void IncreaseAtkDamage(float percentBuff, bool isShowEff);
  void IncreaseMoveSpd(float buffMoveSpd, bool isShowEff);
  void SetIronFistRate(float rate, bool isShowEff);
  void IncreaseCritDmg(float value, float maxCritDmgStack, bool isShowEff);
  void IncreaseCritRate(float value, bool isShowEff);
  void IncreaseBlockRate(float value, bool isShowEff);
  void IncreaseBlockRate(float percentBlockAttack);
  void IncreaseCooldownReduce(float value, bool isShowEff);
  void IncreaseEvasion(float rate, bool isFromNeutralCard, float maxRateFromNeutralCard, bool isShowEff);
  virtual void IncreaseRangeAttack(float range);
  // By a share, or by points; the share of health that is left stays.
  void IncreaseMaxHP(float rate, bool isShowEff);
  void IncreaseMaxHP(int value, bool isShowEff);
  /// A factor on the range it began with.
  void IncreaseCollectRange(float rate);
  /// A shield of that share of its health.
  void GetExtraHealth(float rate);
  void RemoveExtraHealth();

  // ---- base_hero_controller_skills.cpp
  virtual Skills GetListSkill() { return {}; }
  virtual void UnlockSkill1();
  virtual void UnlockSkill2();
  virtual void UnlockSkill3();
  virtual void UnlockUltimate();
  virtual void UnlockSkill1Mythic();
  virtual void UnlockSkill2Mythic();
  virtual void UnlockSkill3Mythic();
  virtual void UnlockUltimateMythic();
  // What cards do; each makes the skill the next one used.
  /// Opens it, with the effect that tells of a card.
  void LearnSkill(BaseHeroSkill& skill);
  void LearnMythic(BaseHeroSkill& skill, float additionalCooldown, float customMythicDmgRate);
  /// Opens it, with its button and its effect.
  void LearnUltimate();
  /// One of them by chance; none when all have their signature.
  static Ref<BaseHeroSkill> AnyWithoutSignature(Skills skills);

  void UnlockSignatureAttack();
  void UpgradeAdditionalSkill(BaseHeroSkill& skill, float rate, AdditionalCardType additionalCardType);
  void SetPrioritySkill(BaseHeroSkill& skill);
  void ResetAllSkill();
  void ResetAllSkillCooldown();
  /// While it lasts, the hero also attacks faster.
  void ActiveCrazyMode(BaseHeroSkill& skill, float cooldown, float duration);
  void ActiveCrazyMode(BaseHeroSkill& skill, float duration);
  void StartUseContinousSkill();
  void SetCrazyAtkSpeed();
  /// For the skill manager, once at the end of each crazy mode: takes back what that added.
  void SetNormalAtkSpeed();
  virtual void ForceRefreshUltimate();
  bool IsUnlockUltimate() const;
  bool HasUnlockUltimateSkill() const { return hasUnlockUltimateSkill; }
  Task<> ShowUnlockUltimateVFX();
  void ShowVFXReady();
  void StopVFXReady();

  // ---- base_hero_controller_battle.cpp
  /// Its own decision in a frame in which nobody steers: attack, walk to an enemy, walk back, or stand.
  void UpdateWhenNotControl(bool isMouseUp, float returnSpeed);
  bool HasTargetWithinAttackRange(float attackRange, AttackType attackType);
  AttackType GetNormalAttackType() const override { return normalAttackType; }
  BlockedTargets GetDictBlockedTargets(std::span<Collider* const> colliders, Vec3 pos);
  void ClearOldTarget();
  void ToggleAttackChecker(bool isShow);
  void ProcessLogicNormalAttack() override;
  void LogicOnAttackFrame() override;
  void CastNormalAttackEffect(IDamageable* target, Quat rotation) override;

  /// At `returnSpeed` when it is forming up, else at its own.
  void MoveToTarget(Vec3 destination, float returnSpeed, bool isForming = true);
  /// It has somebody to fight. Afterwards it stands for a moment before it walks back, as another enemy may be near.
  void TriggerDelayReturnFormation() { counterBeforeReturnToFormation = DELAY_BEFORE_RETURN_FORMATION; }
  virtual void ReturnToFormation(float returnSpeed);
  virtual void MoveForwardInputDirection();
  virtual void FollowFormation(float returnSpeed, float formationSpeed, bool isFollowFormationPos);
  void SetDefaultFormationPos(Vec3 groupPos);
  /// The nearest place with ground to walk on; off the ground nobody can move.
  static Vec3 OnGround(Vec3 position);
  /// So far away in any direction; where it stands when there is none.
  Vec3 GetRandomPointOnNavMesh(float radius) const;
  void PlaceOnGround(Vec3 position) { node->SetPosition(OnGround(position)); }
  void ApplyKnockBack(Vec3 direction, float distance, float time, std::function<void()> onComplete = {}) override;
  /// While it is pulled, it doesn't walk back to its slot.
  void SetIsPulling(bool pulling) { isPulling = pulling; }
  bool IsPulling() const { return isPulling; }

  // ---- base_hero_controller_life.cpp
  void TakeDamage(float damage, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack = true,
                  bool deadKnockBack = false, DamageData damageData = {}) override;
  void GetStopHit(IDamageable* attacker, bool applyKnockBack) override;
  void OnHeroGetHit(IDamageable* attacker);
  void SetDataReflectDamage(Node* vfx, float rateNormal, float rateElite, float rateBoss, float timeActive);
  /// For so long, hits go back to the attacker instead.
  void EnableReflectDamage(float timeReflectDamage);
  void DisableReflectDamage();
  void SetTo10HP();
  void SetCurrentHp(float hp, float maxHp = -1, bool forceSet = false);
  void OnPlayerDie(DeathType deathType) override { Dead(deathType); }
  void Dead(DeathType deathType = DeathType::Normal) override;
  void HideOnDead() override;
  /// It fell earlier in the run: no fall, no tomb.
  void SetDeadNotSpawn();
  void Revival(float percentHealth) override;
  // A monster swallows it, and spits it out. Inside it neither walks nor strikes, and nobody sees it.
  void OnGobble();
  void OnRelease(Vec3 knockbackDir, float knockbackDist, float knockbackDuration);
  bool IsSwallowed() const { return isSwallowed; }

  // ---- base_hero_controller.cpp
  void ShowVisual();
  void HideVisual();
  void ShowAppearVFX();
  void SetMovingSpeedVfx(SPEED_TYPE speedType);
  /// Gives the length of its clip.
  float PlaySkillAnim(const std::string& skillName);
  void SetTrigger(const std::string& trigger);
  void Victory() override;
  void Lose() override;
  void CallEndGame();

  // ---- for the kits to fill in
  virtual void CheckAndUnlockAbilitySkill() {}
  virtual void CancelAttackInvoke() {}  // after each order to move
  virtual void ForceResetSkillAtStartBattle() {}
  virtual void UnloadStuffWhenChangeStage() {}
  virtual void UnlockDefaultSkillToTestBoss() {}
  virtual void UnlockSignatureDefaultSkill() {}
  virtual void UnlockEpicSkill() {}

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;

private:
  void LoadHeroSkillStat();
  void LoadHeroSkill();
  void LoadHeroGearData();
  void LoadBuffData(const GearBuff& buff, GameRarity rarity);
  void LoadHeroUnlockCardData(GameLimitBreak limitBreak);
  void FillHealth();
  void ChooseAttackChecker(CharacterAttackChecker* ofSquad);
  void ApplyLevelUpAbilities();
  void ApplyRelicStas();
  void RegisterVFXPool();
  void SetMaxHP(float newMaxHP, bool isShowEff);
  void ShowCardText(const char* key);
  void SkillManagerAttack();
  void WalkToTarget(float returnSpeed);
  bool IsFreeToWalk() const;
  void RejoinSquad();
  void ImmortalTimeOver();
  void FaceTheCamera();
  void CollectEverythingInPvp();

  std::vector<Ref<BaseHeroLevelUpAbility>> levelUpAbilities;
  Ref<HeroAbilityUnlockByLevelConfig> heroAbilityUnlockByLevelConfig;
  Ref<VFXPoolItemSO> vfxPoolItemSo;
  Ref<HeroCollectItem> heroCollectItem;
  AttackType normalAttackType = AttackType::All;
  float DELAY_BEFORE_RETURN_FORMATION = 0;  // seconds
  bool isDebug = false;
  Ref<Node> sphereDebug1;  // is put wherever the hero is sent
  FIELDS(BaseHeroController, levelUpAbilities, heroAbilityUnlockByLevelConfig, vfxPoolItemSo, heroClassTypes,
         heroSkillConfig, heroCollectItem, normalAttackType, skill1, skill2, skill3, ultimateSkill,
         DELAY_BEFORE_RETURN_FORMATION, isDebug, sphereDebug1)
  METHODS(BaseHeroController, DisableReflectDamage, ImmortalTimeOver, SetTo10HP)

  NormalAttackSkill normalAttackSkill{*this};
  float maxHP = 0;
  Ref<HeroSkillConfig> skillsWithoutCards;  // what each load of the stats begins with
  float counterBeforeReturnToFormation = 0;
  std::string lastAttackerName;
  bool isInitialized = false, isGearEffectLoaded = false, hasUnlockUltimateSkill = false, isPulling = false;
  bool isSwallowed = false;

  bool hasreflectDamage = false;
  float reflectDamageNormal = 0, reflectDamageElite = 0, reflectDamageBoss = 0, timeActiveReflectDamage = 0;
  Ref<Node> reflectDamageEffect;
};

}  // namespace Varnholt
