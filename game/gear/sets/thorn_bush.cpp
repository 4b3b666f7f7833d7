/*
 * Surrounds the hero with a zone that hurts enemies at an interval. Activate puts the zone in
 * place and hands it the numbers; the zone then picks its targets by tag, tints and hurts them in
 * Hurt, and takes the tint away in RemoveVfx.
 */
#include "game/gear/sets/thorn_bush.h"

#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

void ThornBush::Activate() {
  AuraEffect::Activate();
  auto& thorns = *Surround(*thornBushAura->node).Get<ThornBushAreaAttackDamage>();
  thorns.SetData(*owner, rateDmg, interval, "Enemy", outOfColliderFrame);
  thorns.onInteract = Sounding();
}

// ---- the thorns

void ThornBushAreaAttackDamage::SetData(BaseHeroController& hero, float rate, float seconds, Tag tag, int frames) {
  owner = &hero;
  _rateDmg = rate;
  // Kept from this moment, so that the thorns can go on stinging without their owner.
  _orgOwnerDmg = hero.characterStasController->generalConfig.dmg;
  interval = seconds;
  tagAttack = tag;
  outOfColliderFrame = frames;
}

bool ThornBushAreaAttackDamage::CheckHitCondition(Collider& other, IDamageable*& target) const {
  // The target is written in either case, and is null for a wrong tag or for something that cannot
  // be hurt.
  target = other.node->tag == tagAttack ? other.Get<IDamageable>() : nullptr;
  return target;
}

static void Tint(const Ref<IDamageable>& target, float poisoned) {
  if (auto* character = dynamic_cast<BaseCharacterController*>(target.Get()))
    character->characterVisual->SetMaterialPoisonedValue(poisoned);
}

void ThornBushAreaAttackDamage::Hurt(IDamageable& target) {
  Tint(&target, 1);
  const auto* monster = dynamic_cast<BaseMonster*>(&target);
  const float rate = monster ? _rateDmg * RoguelikeSystem::GetPercentRateDmgToMonster(monster->monsterType) : _rateDmg;
  bool isCrit = false;
  // Without an owner, a rate of 0.1 and a kept damage of 200 make 20, and that is never critical.
  const float damage = owner ? owner->GetFinalDamage(rate, true, isCrit) : rate * _orgOwnerDmg;
  target.CheckTakeDamage(damage, true, isCrit, nullptr, false);
}

void ThornBushAreaAttackDamage::RemoveVfx(const Ref<IDamageable>& target) {
  Tint(target, 0);
  DamagingZone::RemoveVfx(target);
}

}  // namespace Varnholt
