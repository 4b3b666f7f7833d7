/*
 * Keeps impact effects on the targets of a ray and lets shields spark where it meets them.
 * MeetShield removes the bearer from the base's targets, so it takes no ticks from this ray until
 * it enters again. The sparks are kept in shieldVfxs, apart from the targets, and stay where they
 * were made.
 */
#include "game/combat/attacks/worm_ray_attack_box.h"

#include "game/combat/attacks/shield_box.h"
#include "game/combat/character/base_character_controller.h"
#include "game/core/scenes/auto_hide_particle_system.h"

namespace Varnholt {

void WormRayAttackBox::OnContactEnter(Collider& other) {
  static const Tag shieldTag = "Shield";
  if (other.node->tag != shieldTag) return ContinuousAttackBox::OnContactEnter(other);
  if (auto* shield = other.Get<ShieldBox>()) MeetShield(*shield, other);
}

void WormRayAttackBox::MeetShield(ShieldBox& shield, Collider& volume) {
  Node* vfx = shield.SpawnImpactVfx(node->Position(), node->Rotation());
  RemoveVfx(shield.Owner());
  // The list is for effects alone, so a shield without one leaves no entry.
  if (!vfx) return;
  KeepPlaying(*vfx);
  shieldVfxs.push_back({Touched(volume), vfx});
}

void WormRayAttackBox::KeepPlaying(Node& vfx) const {
  Destroy(vfx.Get<AutoHideParticleSystem>());
  for (Particles* effect : vfx.GetAllInChildren<Particles>()) {
    effect->Clear();
    effect->Play();
    // One loop lasts as long as the time between two ticks.
    effect->SetDuration(interval);
    effect->SetLoops(true);
  }
}

void WormRayAttackBox::OnContactExit(Collider& other) {
  ContinuousAttackBox::OnContactExit(other);
  RemoveShieldVfx([&](const Touched& shield) { return shield.volume == &other; });
}

void WormRayAttackBox::OnLate() {
  // Effects face against the owner's forward direction, or the ray's own once the owner is gone.
  Quat against = LookRotation(-(owner ? owner->node : node)->Forward());
  ForEachTarget([&](Target& target) {
    if (target.data.vfx) target.data.vfx->node->SetPlace(target.dmgAble->Position(), against);
  });
  RemoveShieldVfx([](const Touched& shield) { return !shield.IsStillOn(); });
}

void WormRayAttackBox::OnDisable() {
  ContinuousAttackBox::OnDisable();
  // The base clears only its own list of targets, so the sparks have to be removed here.
  RemoveShieldVfx([](const Touched&) { return true; });
}

void WormRayAttackBox::RemoveShieldVfx(const std::function<bool(const Touched&)>& which) {
  for (const Sparks& sparks : shieldVfxs)
    if (which(sparks.shield)) Destroy(sparks.vfx);
  std::erase_if(shieldVfxs, [](const Sparks& sparks) { return !sparks.vfx; });
}

}  // namespace Varnholt
