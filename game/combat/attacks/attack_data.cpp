/*
 * Carries out the one effect that an attack's data holds. The target's rank shortens the time
 * first, then the effect goes to the interface that the target offers for it; a target without
 * that interface is left alone.
 */
#include "game/combat/attacks/attack_data.h"

#include "game/combat/character/base_character_controller.h"
#include "game/combat/character/character_visual.h"

namespace Varnholt {

// An effect of 2 seconds lasts 1 second on a Mega or Elite and 0.5 on a Boss.
float AttackData::GetDurationMultiplierByMonsterType(MonsterType monsterType) {
  if (monsterType == MonsterType::Boss) return 0.25f;
  return monsterType == MonsterType::Mega || monsterType == MonsterType::Elite ? 0.5f : 1;
}

void AttackData::ApplyEffect(Node& target, BaseCharacterController& owner, Node* burnVfx, Node* slowVfx) const {
  auto* character = target.Get<BaseCharacterController>();
  const float byRank = character ? GetDurationMultiplierByMonsterType(character->GetMonsterType()) : 1;
  const float time = byRank * duration;
  switch (effect) {
    case SkillEffect::Stun:
      if (auto* victim = target.Get<IStunable>()) victim->Stun(time);
      break;
    case SkillEffect::Knockback:
      // Distance and time shrink together: 4 metres in 1 second become 1 metre in 0.25 on a Boss,
      // the same pace.
      if (auto* victim = target.Get<IKnockbackable>())
        victim->ApplyKnockBack(Normalized(Flat(target.Position() - owner.Position())), byRank * knockbackDistance,
                               time);
      break;
    case SkillEffect::Burn:
    case SkillEffect::Poison:
      if (auto* victim = target.Get<IBurnable>()) {
        bool isCrit;
        // The value goes in as a multiplier of the owner's damage, which is reckoned once, at the
        // hit.
        victim->Burn(burnVfx, time, owner.GetFinalDamage(effectVal, false, isCrit), &owner);
        if (effect == SkillEffect::Poison && character && !character->IsDead())
          character->characterVisual->GetPoisoned(time);
      }
      break;
    case SkillEffect::Freeze:
      if (auto* victim = target.Get<IFreezeable>()) victim->Freeze(time);
      break;
    case SkillEffect::Slow:
      // Rank shortens the slowness but doesn't weaken it.
      if (auto* victim = target.Get<ISlowable>()) victim->SlowDown(slowVfx, effectVal, time);
      break;
    case SkillEffect::Sprout:
      if (auto* victim = target.Get<ISproutable>()) victim->Sprout(time);
      break;
    case SkillEffect::None:
    case SkillEffect::Root:
      break;
  }
}

}  // namespace Varnholt
