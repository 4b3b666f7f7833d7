/*
 * Keeps hit points between hits, heals and revivals, and tells listeners, the bar and the battle's
 * statistics about them. A hit enters through `GetHit`, which may ignore or block it, and goes on
 * to `TakeDamage`, which reduces it, subtracts it and may call `Die`; only then do listeners, bar,
 * attacker and statistics hear of it. Calling `TakeDamage` directly skips the first checks. The
 * owner must be known before any of this, from `OnWake` or `SetData`.
 */
#include "game/combat/character/health_component.h"

#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/battle/numbers/battle_text_spawner.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_ui.h"
#include "game/home/first_battle/ftue_unlock_hero.h"
#include "game/pve/pve_data_manager.h"
#include "game/roguelike/relics/relic_database.h"

namespace Varnholt {

constexpr float manualImmortalHp = 10, leastHp = 1;
constexpr float tutorialHp = 100;  // left to one who would have fallen

static BaseCharacterController* AsHero(IDamageable* unit) {
  return unit && unit->GetUnitType() == UnitType::HERO ? dynamic_cast<BaseCharacterController*>(unit) : nullptr;
}

BaseCharacterController* HealthComponent::Owner() const {
  return owner ? owner.Get() : node->GetInParents<BaseCharacterController>();
}

void HealthComponent::OnWake() { owner = Owner(); }

void HealthComponent::ResetForReuse() {
  // Assigns only the `HealthLife` part, so listeners, the maximum and the settings from content
  // stay.
  HealthLife::operator=({});
  RemoveShield();
  hp = maxHp;
}

void HealthComponent::SetData(float health, BaseCharacterController& character) {
  owner = &character;
  hp = maxHp = health;
  if (healthUI) healthUI->Init(hp, &character);
}

bool HealthComponent::IgnoresHits() const {
  // Zero alone isn't death: after `ResetHp()` no death has been reported, so the next hit still
  // lands and can kill. Below zero is what remains when the owner refused to die.
  return hp < 0 || (hp == 0 && isDeathReported) || BattleController::IsGameOver();
}

void HealthComponent::GetHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                             bool deadKnockBack, DamageData damageData) {
  if (IgnoresHits()) return;
  if (isInvulnerable || owner->isImmortal) return ShowBlock();
  if (isImortalManualSetting && hp <= manualImmortalHp) return;
  // Damage over time skips the roll, and so does a hit whose attacker is gone and can't be asked
  // for its block ignore.
  const bool canBeBlocked = !damageData.isDamageOverTime && attacker && attacker->Transform();
  if (canBeBlocked && IsBlockThisTurn(attacker->GetBlockIgnore())) return ShowBlock();
  TakeDamage(dmg, deadKnockBack, isCrit, attacker, applyKnockBack, isSkillDmg);
}

bool HealthComponent::IsBlockThisTurn(float blockIgnore) const {
  // A block rate of 0.4 against an ignore of 0.25 gives a chance of 0.3; an ignore of 1 gives
  // none.
  return engineRandom.Chance((1 - blockIgnore) * owner->characterStasController->generalConfig.blockRate);
}

void HealthComponent::TakeDamage(float dmg, bool deadKnockBack, bool isCrit, IDamageable* attacker, bool applyKnockBack,
                                 bool isSkillDmg, bool showDmgTxt) {
  // A buff of 0.3 turns 100 into 70, and listeners and statistics get the 70.
  dmg *= 1 - buffAmount;
  hp -= dmg;
  isDeathReported = false;
  // Leaves before death, listeners, bar and statistics, so nobody is told of this blow.
  if (hp <= 0 && isInTut && !isPassTut) {
    hp = tutorialHp;
    FtueUnlockHero::CheckToShowBattleTut();
    return;
  }
  // Has to come before the death check, which then can't pass: 12 hp hit by 50 becomes 1, and
  // `GetHit` ignores what follows.
  if (isImortalManualSetting) hp = std::max(hp, leastHp);
  if (hp <= 0 && owner->CheckCharacterCanDie())
    Die(deadKnockBack ? DeathType::KnockBack : isCrit ? DeathType::Critical : DeathType::Normal, attacker);

  onPlayerGetHit(attacker, applyKnockBack, dmg);
  RefreshHeath();
  if (!isSkillDmg && attacker && attacker->Transform())
    // `Get` would give none when this blow has destroyed him.
    attacker->CastNormalAttackEffect(&*owner, LookRotation(owner->Position() - attacker->Position()));
  ReportHit(dmg, isSkillDmg, isCrit, attacker, showDmgTxt);
}

void HealthComponent::Die(DeathType deathType, IDamageable* attacker) {
  // Both are set before the listeners run, so a hit that one of them causes finds the character
  // dead already.
  hp = 0;
  isDeathReported = true;
  onPlayerDie(deathType);
  if (owner->type != UnitType::MONSTER) return;
  if (BattleController* battle = BattleController::instance.Get()) {
    battle->SetKillCount(battle->KillCount() + 1);
    ++battle->killCountWave;
  }
  // The battle has counted the kill by now; a hero gets credit only when the last attacker was
  // one.
  const BaseCharacterController* hero = AsHero(attacker);
  if (!hero) return Log("-----die no last attacker" + owner->node->name);
  PVEDataManager::AddKillCount(hero->id, 1);
}

void HealthComponent::ReportHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker, bool showDmgTxt) const {
  const int counted = hp <= 0 ? int(dmg) - int(hp) : int(dmg);
  if (owner->type == UnitType::HERO) {
    PVEDataManager::AddDmgTaken(owner->id, counted);
    if (showDmgTxt && dmg >= 1) ShowPlayerHit(dmg);  // a weak poison would rain zeros
    return;
  }
  if (const BaseCharacterController* hero = AsHero(attacker)) PVEDataManager::AddDmgDealt(hero->id, counted);
  if (dmg > 0)
    BattleTextSpawner::SpawnDamageTxt(owner->GetDmgTxtSpawnYPosition(), int(dmg), isSkillDmg, isCrit,
                                      owner->objectDimensionInfo.size);
}

void HealthComponent::ShowPlayerHit(float dmg) const {
  BattleTextSpawner::SpawnPlayerHitTxt(owner->GetDmgTxtSpawnYPosition(), int(dmg), owner->objectDimensionInfo.size);
}

void HealthComponent::ShowBlock() const {
  BattleTextSpawner::SpawnBlockTxt(owner->GetDmgTxtSpawnYPosition(), owner->objectDimensionInfo.size);
}

void HealthComponent::Healing(float hpHealing) {
  // Cut to a whole number for the text: at 95.5 of 100 a heal of 10 shows 4 but fills up. A gain
  // below 1 still counts, without text or event.
  const int gained = int(std::min(hpHealing, maxHp - hp));
  hp = std::min(hp + hpHealing, maxHp);
  if (gained <= 0) return;
  onHealing();
  BattleTextSpawner::SpawnHealingTxt(owner->GetDmgTxtSpawnYPosition(), gained, owner->objectDimensionInfo.size);
}

void HealthComponent::HealingByPercentage(float percentage) {
  Healing(maxHp * percentage);
  RefreshHeath();
}

void HealthComponent::RecoverHP(float percent) {
  // With 500 hp at most, 0.2 and a relic bonus of 0.1 heal 110.
  Healing(maxHp * percent * (1 + RelicDatabase::RootData().bonusHealthRateFromItem));
  RefreshHeath();
}

void HealthComponent::AddHP(float amount) {
  Healing(amount);
  if (amount != 0) RefreshHeath();
}

void HealthComponent::Revival(float percentHealth) {
  // The reported death may stay set, as it matters only at 0 hp and the next damage clears it.
  hp = maxHp * percentHealth;
  ShowHeathBar();  // first: a hidden bar isn't redrawn
  RefreshHeath(true);
}

void HealthComponent::SetHP(float currHP, float maxHP) {
  hp = currHP;
  maxHp = maxHP;
  if (healthUI) healthUI->UpdateMaxHP(hp, maxHp);
}

void HealthComponent::RefreshHeath(bool forceSet) {
  if (healthUI) healthUI->UpdateHealth(hp, false, forceSet);
}

void HealthComponent::Buff(float amount, float time) {
  buffAmount = amount;
  // A new buff replaces the old one and its timer: 5 s, then 10 s given after 3 s, ends at 13 s.
  CancelCalls("EndBuff");
  if (time != ConstValue::INFITITY_TIME) After("EndBuff", time);
}

void HealthComponent::BuffShield(float time) {
  isInvulnerable = true;
  if (time == ConstValue::INFITITY_TIME) return;
  // The latest time counts even when shorter: 10 s, then 2 s given after 1 s, ends at 3 s.
  CancelCalls("EndBuffShield");
  After("EndBuffShield", time);
}

void HealthComponent::EndBuffShield() {
  isInvulnerable = false;
  EndBuff();
}

void HealthComponent::ToggleHealthBar(bool state) {
  if (healthUI) healthUI->node->SetActive(state);
}

void HealthComponent::ShowHeathBar() {
  if (isShowHealthOnGetHit && !(isInTut && isPassTut)) ToggleHealthBar(true);
}

void HealthComponent::SetTut() {
  isInTut = true;
  isPassTut = false;
}

void HealthComponent::SetPassTut() {
  // Both flags together let it fall again and keep `ShowHeathBar` from bringing the bar back.
  isInTut = isPassTut = true;
  ToggleHealthBar(false);
}

}  // namespace Varnholt
