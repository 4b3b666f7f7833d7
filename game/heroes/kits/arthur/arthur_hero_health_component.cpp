#include "game/heroes/kits/arthur/arthur_hero_health_component.h"

#include "game/battle/battle_text_spawner.h"
#include "game/combat/character/health_ui.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void ArthurHeroHealthComponent::SetData(float health, float hpExtra, ArthurHero& character) {
  SetData(health, character);
  arthur = &character;
  rateExtraHP = hpExtra;
  maxShield = health;
}

void ArthurHeroHealthComponent::UseUltimate() {
  cacheAddedHP = maxHp * rateExtraHP;
  extraHp += cacheAddedHP;
  if (healthUI && !(isInTut && isPassTut)) healthUI->InitShield(extraHp);
}

void ArthurHeroHealthComponent::SetNormalHealthBar() {
  extraHp -= std::max(cacheAddedHP, 0.0f);
  if (extraHp > 0) return;
  extraHp = cacheAddedHP = 0;
  if (!healthUI) return;
  if (currentShield > 0) healthUI->InitShield(currentMaxShield);
  healthUI->UpdateShield(currentShield, true);
}

void ArthurHeroHealthComponent::GetShield(float shieldRate) {
  currentShield = std::min(currentShield + maxShield * shieldRate, maxShield * maxRateShied);
  currentMaxShield = currentShield;
  if (healthUI && extraHp <= 0) healthUI->InitShield(currentShield);
}

void ArthurHeroHealthComponent::GetHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                       bool applyKnockBack, bool deadKnockBack, DamageData damageData) {
  if (IgnoresHits()) return;
  if (extraHp > 0) return HitExtraLayer(dmg, isSkillDmg, isCrit, attacker, applyKnockBack);
  if (currentShield > 0) return HitShield(dmg);
  HealthComponent::GetHit(dmg, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
}

void ArthurHeroHealthComponent::HitExtraLayer(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                              bool applyKnockBack) {
  extraHp = std::max(extraHp - dmg, 0.0f);
  cacheAddedHP -= dmg;
  if (healthUI) healthUI->UpdateShield(extraHp);
  if (reflectDmgRate > 0 && attacker && attacker->Transform())
    if (auto* hittable = dynamic_cast<IGetHittable*>(attacker))
      hittable->GetHit(reflectDmgRate * dmg, false, false, arthur.Get(), applyKnockBack);
  BattleTextSpawner::SpawnDamageTxt(arthur->GetDmgTxtSpawnYPosition(), int(dmg), isSkillDmg, isCrit,
                                    arthur->objectDimensionInfo.size);
  if (extraHp <= 0) arthur->EndUltimate();
}

void ArthurHeroHealthComponent::HitShield(float dmg) {
  currentShield = std::max(currentShield - dmg, 0.0f);
  if (healthUI) healthUI->UpdateShield(currentShield);
  ShowPlayerHit(dmg);
  if (currentShield <= 0) SetNormalHealthBar();
}

}  // namespace Varnholt
