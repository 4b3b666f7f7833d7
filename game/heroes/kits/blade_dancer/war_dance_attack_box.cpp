/*
 * Deals damage in ticks to those inside a sphere until its node is destroyed after the skill's
 * active time. Each tick splits one damage roll among the targets inside, replays their impact
 * effects where they stand, and shows a cut. A target that leaves loses its effect at once.
 */
#include "game/heroes/kits/blade_dancer/war_dance_attack_box.h"

#include "engine/random/random.h"
#include "game/combat/character/base_character_controller.h"
#include "game/core/scenes/auto_hide_particle_system.h"
#include "game/data/heroes/skill_data.h"

namespace Varnholt {

constexpr int leastTurn = 60, mostTurn = 120;  // degrees from one cut to the next, to either side

void WarDanceAttackBox::SetWarDanceData(const Ref<Node>& castVfx, const SkillData& skillData) {
  castVfxPrefab = castVfx;
  Get<SphereCollider>()->SetRadius(skillData.ConvertDamageRadius());
  Destroy(node, skillData.timeActiveSkill);
}

void WarDanceAttackBox::OnContactExit(Collider& other) { RemoveVfx(other.Get<IDamageable>()); }

// Without this component the effect does not hide itself, so Tick can move and replay it.
void WarDanceAttackBox::OnImpactVfx(Collider&, Node& vfx) { Destroy(vfx.Get<AutoHideParticleSystem>()); }

void WarDanceAttackBox::Tick() {
  if (!owner) return;
  int sharers = 0;
  ForEachTarget([&](const Target& target) { sharers += target.IsInside(); });
  bool isCrit = false;
  // One roll serves the whole tick, so all share the same crit: 90 damage among three is 30 each.
  // The floor of 1 avoids a division by zero on empty ground.
  const float damage = owner->GetFinalDamage(rateDmg, true, isCrit) / float(std::max(sharers, 1));
  ForEachTarget([&](Target& target) {
    if (!target.IsInside()) return;
    // Read before the blow, so the effect still shows where the target stood when it was struck.
    const Vec3 place = target.dmgAble->Position();
    target.dmgAble->CheckTakeDamage(damage, true, isCrit, owner.Get());
    if (!target.data.vfx) return;
    target.data.vfx->node->SetPosition(place);
    target.data.vfx->Play();
  });
  ShowCut();
}

void WarDanceAttackBox::ShowCut() {
  // The first cut goes forward. Later ones turn from the last direction, and the side is drawn
  // first so that no turn is smaller than `leastTurn`.
  if (!std::exchange(isFirst, false)) {
    const bool isLeft = engineRandom.Below(2) == 0;
    const int degrees = isLeft ? engineRandom.Int(-mostTurn, -leastTurn) : engineRandom.Int(leastTurn, mostTurn);
    cutDirection = FromDegrees({0, float(degrees), 0}) * cutDirection;
  }
  if (castVfxPrefab) Copy(castVfxPrefab, node)->SetForward(cutDirection);
}

}  // namespace Varnholt
