/*
 * Plays the broken ground out step by step. Init stores what the steps need and takes the first;
 * CauseEarthquake then calls itself again after each interval until the radii are used up, and
 * removes the node a little later. Each step first asks whether the boss still lives the life in
 * which it made the ring.
 */
#include "game/bosses/rhino/rhino_boss_earth_quake_slow_ring_effect.h"

#include "game/combat/attacks/attack_data.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/aoe_indicator.h"
#include "game/monsters/skills/collider_utils.h"

namespace Varnholt {

constexpr float lingersFor = 2;  // seconds after the last step

void RhinoBossEarthQuakeSlowRingEffect::Init(BaseMonster& owner, const Ref<AttackData>& attackData,
                                             const Ref<Node>& slowVfxPrefab, std::vector<float> radius,
                                             float damagePerTick, float interval) {
  _owner = &owner;
  // A boss can be used again, so the reference alone would not tell a new life from the old one.
  lifeOfOwner = owner.LifeNumber();
  _attackData = attackData;
  _slowVfxPrefab = slowVfxPrefab;
  _radius = std::move(radius);
  _damagePerTick = damagePerTick;
  _interval = interval;
  CauseEarthquake();
}

bool RhinoBossEarthQuakeSlowRingEffect::HasOwner() const {
  return _owner && !_owner->IsDead() && _owner->LifeNumber() == lifeOfOwner;
}

void RhinoBossEarthQuakeSlowRingEffect::OnFrame() {
  if (nextReach && !HasOwner()) nextReach->Destroy();
}

void RhinoBossEarthQuakeSlowRingEffect::CauseEarthquake() {
  if (!HasOwner()) return Remove();
  // The index moves on at once and names the next step from here on: with radii 2, 4 and 6 the
  // first call strikes at 2 and marks 4.
  const float reach = _radius[_triggerTime++];
  StrikeAllWithin(reach);
  // Radii 2, 4 and 6 give scales 1, 2 and 3, so the first radius must not be 0.
  node->SetLocalScale(Vec3(reach / _radius.front()));
  earthquakeVfx->Play();
  if (_triggerTime == _radius.size()) return After("Remove", lingersFor);
  After("CauseEarthquake", _interval);
  nextReach = AOEIndicatorHelper::InstantiateAOEIndicator(node->Position(), node->Rotation(), AOEIndicatorType::CIRCLE,
                                                          _radius[_triggerTime], 1, _interval);
}

void RhinoBossEarthQuakeSlowRingEffect::StrikeAllWithin(float reach) {
  // The whole disc is searched, not just its new rim, so whoever stays near the middle is found at
  // every step.
  for (const Ref<IDamageable>& target :
       ColliderUtils::SphereCheck(node->Position(), reach, _owner->characterAttackLogic->targetLayerMask)) {
    if (target->IsDead()) continue;
    bool isCrit = false;
    const float damage = _owner->GetFinalDamage(_damagePerTick, true, isCrit, target.Get());
    target->CheckTakeDamage(damage, true, isCrit, _owner.Get());
    if (_attackData && target->Transform())
      _attackData->ApplyEffect(*target->Transform(), *_owner, _slowVfxPrefab.Get(), _slowVfxPrefab.Get());
  }
}

}  // namespace Varnholt
