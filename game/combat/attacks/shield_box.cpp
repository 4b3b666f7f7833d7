/*
 * Stops projectiles that touch a shield and shows a block where they meet it. Rays call
 * SpawnImpactVfx themselves, while OnContactEnter handles projectiles and calls it once one has
 * been stopped. SetData must name the bearer first, since without an owner OnContactEnter ignores
 * every contact.
 */
#include "game/combat/attacks/shield_box.h"

#include "engine/physics/collider.h"
#include "game/battle/numbers/battle_text_spawner.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/heroes/kits/gun_master/gun_master_ultimate_bomb.h"

namespace Varnholt {

void ShieldBox::SetData(BaseCharacterController& bearer, Node* impactVfx) {
  owner = &bearer;
  impactVfxPrefab = impactVfx;
}

BaseCharacterController* ShieldBox::Owner() const { return owner.Get(); }

Node* ShieldBox::SpawnImpactVfx(Vec3 attackBoxPos, Quat rot) {
  const Vec3 point = Get<Collider>()->ClosestPoint(attackBoxPos);
  BattleTextSpawner::SpawnBlockTxt(point, owner ? owner->objectDimensionInfo.size : 1);
  return impactVfxPrefab ? Copy(*impactVfxPrefab, point, rot) : nullptr;
}

void ShieldBox::OnContactEnter(Collider& other) {
  static const Tag projectileTag = "Projectile";
  Node& projectile = *other.node;
  // It hears of the contact first, and may be back in its pool by now.
  if (!owner || projectile.tag != projectileTag || !projectile.IsActive()) return;
  auto* box = projectile.Get<AttackBox>();
  BaseCharacterController* attacker = box ? box->Owner() : nullptr;
  // This bomb goes whoever sent it; other projectiles are stopped only if their attacker may
  // attack the bearer.
  if (projectile.Get<GunMasterUltimateBomb>()) Destroy(&projectile);
  if (!attacker || !attacker->CheckCanAttackCharacter(*owner->node)) return;
  // A boomerang is halted instead of destroyed; if HaltAt returns false, no block is shown.
  auto* boomerang = projectile.GetInParents<BoomerangController>();
  if (!boomerang)
    Destroy(&projectile);
  else if (!boomerang->HaltAt(*Get<Collider>()))
    return;
  SpawnImpactVfx(projectile.Position(), projectile.Rotation());
}

}  // namespace Varnholt
