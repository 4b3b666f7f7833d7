/*
 * Flies a skull and settles what its hit does. It follows the base class's curve unless
 * SetFollowTarget starts a routine that lets it hang still and then fly straight. That routine
 * only sets `isHolding` and `isFollowTarget`; OnFrame reads them to choose the movement.
 */
#include "game/bosses/lich/lich_attack_box.h"

#include "engine/time/clock.h"
#include "game/combat/character/base_character_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

constexpr float burnTime = 3, followsFor = 10;  // seconds

// ---- its flight

void LichAttackBox::OnFrame() {
  if (isHolding) return;
  if (isFollowTarget)
    node->SetPosition(node->Position() + node->Forward() * followSpeed * Time::Frame());
  else
    CurvingAttackBox::OnFrame();
}

void LichAttackBox::SetFollowTarget(float holding) {
  timeHolding = holding;
  StartRoutine(ChangeToFollow());
}

Routine LichAttackBox::ChangeToFollow() {
  co_await Seconds(timeChangeToFollow);
  isHolding = true;
  co_await Seconds(timeHolding);
  isHolding = false;
  isFollowTarget = true;
  // The direction is taken once, so the skull heads for where the squad stood at this moment and
  // does not chase it. With no squad it keeps its heading.
  if (CharacterGroupController::instance)
    node->SetForward(Flat(CharacterGroupController::instance->node->Position() - node->Position()));
  Destroy(node, followsFor);
}

// ---- its hit

void LichAttackBox::DoubleSize() {
  auto& body = *Get<SphereCollider>();
  body.SetRadius(2 * body.Radius());
  normalVisual->SetActive(false);
  bigVisual->SetActive(true);
}

void LichAttackBox::OnHitTarget(IDamageable& dmgAble, Vec3, bool) {
  // The damage is worked out from the owner, so a skull that has lost its owner does nothing.
  if (!owner) return;
  hasCastDamage = true;
  bool isCrit = false;
  const float damage = owner->GetFinalDamage(rateDmg, false, isCrit, &dmgAble);
  const bool hasLanded = dmgAble.CheckTakeDamage(damage, false, false, owner.Get(), true, false);
  // `isBossAttack` stays true unless SetBurnAttack(true) was called. A hero hit by a burning skull
  // gets no impact effect but burns, provided the hit landed and the body is still there.
  if (isBossAttack || dmgAble.GetUnitType() != UnitType::HERO)
    VFXPoolManager::SpawnVFXSafe(impactVFX, dmgAble.Position());
  else if (auto* burnt = hasLanded && dmgAble.Transform() ? dmgAble.Transform()->Get<IBurnable>() : nullptr)
    burnt->Burn(burnVfxPrefab.Get(), burnTime, damage, owner.Get());
  if (!isSingleTarget) return;
  targetSkip = &dmgAble;
  Explore();
}

}  // namespace Varnholt
