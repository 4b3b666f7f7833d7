#pragma once
#include "game/combat/character/damageable.h"
#include "game/combat/pools/reusable.h"
#include "game/data/shared_types.h"

namespace Varnholt {

class BaseCharacterController;
class HealthUI;

/// What a character's health forgets between two lives.
struct HealthLife {
  bool isInTut = false, isPassTut = false;  // see SetTut

protected:
  float buffAmount = 0;
  bool isInvulnerable = false;
  bool isDeathReported = false;
};

/// A character's hit points, and the last stage of every hit: block, loss, death, statistics, numbers. It sits on a
/// child of the character.
class HealthComponent : public Component, public IReusable, public HealthLife {
public:
  float hp = 0, maxHp = 0;
  Ref<HealthUI> healthUI;               // may be none
  bool isImortalManualSetting = false;  // it never falls, and at 10 hp or less it ignores hits
  bool isShowHealthOnGetHit = true;

  Event<DeathType> onPlayerDie;
  Event<IDamageable*, bool, float> onPlayerGetHit;  // attacker, applyKnockBack, damage
  Event<> onHealing;

  BaseCharacterController* Owner() const;
  /// Full, at that maximum.
  virtual void SetData(float health, BaseCharacterController& character);

  virtual void GetHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                      bool deadKnockBack = false, DamageData damageData = {});
  virtual void TakeDamage(float dmg, bool deadKnockBack, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                          bool isSkillDmg, bool showDmgTxt = true);
  /// Rolls.
  bool IsBlockThisTurn(float blockIgnore) const;

  bool IsCharacterDie() const { return hp <= 0; }
  bool IsFullHealth() const { return hp >= maxHp; }
  bool IsInvulnerable() const { return isInvulnerable; }
  virtual float GetCurrentHp() const { return hp; }
  float GetCurrentHpPercentage() const { return maxHp > 0 ? hp / maxHp : 0; }

  /// Leaves the bar as it is; the three after it redraw it.
  void Healing(float hpHealing);
  void HealingByPercentage(float percentage);
  /// With what relics add.
  void RecoverHP(float percent);
  void AddHP(float amount);
  void Revival(float percentHealth);
  void SetHP(float currHP, float maxHP);
  void ResetHp(float health = 0) { hp = health; }
  /// `forceSet` leaves no trail.
  void RefreshHeath(bool forceSet = false);

  // For that many seconds, or until it is ended.
  /// Takes that share off all damage.
  void Buff(float amount, float time);
  void EndBuff() { buffAmount = 0; }
  /// Blocks everything, whatever a revival or a victory makes of its owner's `isImmortal` meanwhile.
  void BuffShield(float time = ConstValue::INFITITY_TIME);
  /// Ends both.
  void EndBuffShield();
  /// As a share of its health; only heroes get one.
  virtual void GetShield(float /*shieldRate*/) {}
  virtual void RemoveShield() {}

  void ToggleHealthBar(bool state);
  /// Unless it is meant to stay hidden.
  void ShowHeathBar();

  /// In the first battle it can't fall: the tutorial ends instead.
  void SetTut();
  void SetPassTut();

  void ResetForReuse() override;
  void OnWake() override;

protected:
  /// It is dead, or the battle is over.
  bool IgnoresHits() const;
  void ShowPlayerHit(float dmg) const;

private:
  void ShowBlock() const;
  void Die(DeathType deathType, IDamageable* attacker);
  void ReportHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool showDmgTxt) const;

  FIELDS(HealthComponent, healthUI, isImortalManualSetting, isShowHealthOnGetHit)
  METHODS(HealthComponent, EndBuff, EndBuffShield)

  Ref<BaseCharacterController> owner;
};

}  // namespace Varnholt
