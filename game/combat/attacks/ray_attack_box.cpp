/*
 * Adds two things to the ticking area: impact effects that follow their targets, and sparks on
 * shields. Contact with a shield goes to MeetShield, which drops the bearer from the targets and
 * stores the sparks in shieldVfxs, apart from the base's list. OnLate places both kinds of effects
 * anew, and the sparks go on exit, on lost contact or when the ray is disabled.
 */
#include "game/combat/attacks/ray_attack_box.h"

#include "game/combat/attacks/shield_box.h"
#include "game/combat/character/base_character_controller.h"
#include "game/core/scenes/auto_hide_particle_system.h"

namespace Varnholt {

void RayAttackBox::OnContactEnter(Collider& other) {
  static const Tag shieldTag = "Shield";
  // A ShieldBox is an IDamageable too; handed to the base, it could become a target itself.
  if (other.node->tag != shieldTag) return ContinuousAttackBox::OnContactEnter(other);
  if (auto* shield = other.Get<ShieldBox>()) MeetShield(*shield, other);
}

void RayAttackBox::MeetShield(ShieldBox& shield, Collider& volume) {
  Node* vfx = shield.SpawnImpactVfx(node->Position(), node->Rotation());
  RemoveVfx(shield.Owner());
  if (vfx) KeepPlaying(*vfx);
  // Stored even without an effect, as IsCovered looks here for the shields being touched.
  shieldVfxs.push_back({Touched(volume), vfx});
}

bool RayAttackBox::IsCovered(const IDamageable* dmgAble) const {
  return std::ranges::any_of(shieldVfxs, [&](const Sparks& sparks) {
    return sparks.shield.IsStillOn() && sparks.shield.volume->Get<ShieldBox>()->Owner() == dmgAble;
  });
}

void RayAttackBox::KeepPlaying(Node& vfx) const {
  Destroy(vfx.Get<AutoHideParticleSystem>());
  for (Particles* effect : vfx.GetAllInChildren<Particles>()) {
    effect->Clear();
    effect->Play();
    effect->SetDuration(interval);
    effect->SetLoops(true);
  }
}

void RayAttackBox::OnContactExit(Collider& other) {
  ContinuousAttackBox::OnContactExit(other);
  RemoveShieldVfx([&](const Touched& shield) { return shield.volume == &other; });
}

void RayAttackBox::OnLate() {
  Quat against = LookRotation(-(owner ? owner->node : node)->Forward());
  ForEachTarget([&](Target& target) {
    if (target.data.vfx) target.data.vfx->node->SetPlace(target.dmgAble->Position(), against);
  });
  // Comes before the loop, which reads the volume of every entry that is left.
  RemoveShieldVfx([](const Touched& shield) { return !shield.IsStillOn(); });
  for (const auto& [shield, vfx] : shieldVfxs)
    if (vfx) vfx->SetPlace(shield.volume->ClosestPoint(node->Position()), shield.volume->node->Rotation());
}

void RayAttackBox::OnDisable() {
  ContinuousAttackBox::OnDisable();
  RemoveShieldVfx([](const Touched&) { return true; });
}

void RayAttackBox::RemoveShieldVfx(const std::function<bool(const Touched&)>& which) {
  for (const Sparks& sparks : shieldVfxs)
    if (which(sparks.shield)) Destroy(sparks.vfx);
  // The predicate is asked twice about each entry, so it must give the same answer both times.
  std::erase_if(shieldVfxs, [&](const Sparks& sparks) { return which(sparks.shield); });
}

}  // namespace Varnholt
