/*
 * Turns a blocked attack into feedback: the collider point nearest the attack gets a block text
 * with the bearer's size, or 1 without an owner, and a copy of the prefab from SetData, or null
 * without one.
 */
#include "game/combat/shield_box.h"

#include "engine/physics/collider.h"
#include "game/battle/battle_text_spawner.h"
#include "game/combat/base_character_controller.h"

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

}  // namespace Varnholt
