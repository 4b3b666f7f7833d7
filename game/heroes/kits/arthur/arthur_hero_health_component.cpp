/*
 * Passes a hit to the outermost layer that still stands: the ultimate's, then the shield, then his
 * own health through the base class. When the ultimate's layer breaks, Arthur is told to end the
 * ultimate.
 */
#include "game/heroes/kits/arthur/arthur_hero_health_component.h"

#include "game/battle/numbers/battle_text_spawner.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

void ArthurHeroHealthComponent::SetData(float health, float hpExtra, ArthurHero& character) {
  SetData(health, character);
  arthur = &character;
  // This replaces the share, including what AddExtraHealth had added, so stats have to be loaded
  // before the signature is unlocked.
  rateExtraHP = hpExtra;
}

void ArthurHeroHealthComponent::GetHit(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                       bool applyKnockBack, bool deadKnockBack, DamageData damageData) {
  if (IgnoresHits()) return;
  if (extraHp.IsUp()) return HitExtraLayer(dmg, isSkillDmg, isCrit, attacker, applyKnockBack);
  if (CurrentShield() <= 0)
    return HeroHealthComponent::GetHit(dmg, isSkillDmg, isCrit, attacker, applyKnockBack, deadKnockBack, damageData);
  Absorb(dmg);
  ShowPlayerHit(dmg);
  if (CurrentShield() <= 0) onRunOut();
}

void ArthurHeroHealthComponent::HitExtraLayer(float dmg, bool isSkillDmg, bool isCrit, IDamageable* attacker,
                                              bool applyKnockBack) {
  Absorb(dmg);
  // The hit that breaks the layer is reflected too, since the end is only checked below. At a rate
  // of 0.3, damage of 20 sends back 6.
  if (reflectDmgRate > 0 && attacker && attacker->Transform())
    if (auto* hittable = dynamic_cast<IGetHittable*>(attacker))
      hittable->GetHit(reflectDmgRate * dmg, false, false, arthur.Get(), applyKnockBack);
  BattleTextSpawner::SpawnDamageTxt(arthur->GetDmgTxtSpawnYPosition(), int(dmg), isSkillDmg, isCrit,
                                    arthur->objectDimensionInfo.size);
  if (!extraHp.IsUp()) arthur->EndUltimate();
}

}  // namespace Varnholt
