/*
 * Carries out the bear's normal attack and adds two separate chances to freeze. CastNormalAttack
 * first rolls for the signature freeze around him, then looks for a target and passes it to
 * CauseNormalAttack, which rolls for ice force before the damage is dealt. Skill data and the
 * state of ice force are read from the hero through Bear, so the owner has to be an
 * IceBearHeroController.
 */
#include "game/heroes/kits/ice_bear/ice_bear_attack_logic.h"

#include "engine/particles/particles.h"
#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "game/data/shared_types.h"
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

IceBearHeroController& IceBearAttackLogic::Bear() const { return dynamic_cast<IceBearHeroController&>(*owner); }

void IceBearAttackLogic::SetData(float freezeRate, float freezeDuration, float radius, float vfxScale) {
  signatureFreezeRate = freezeRate;
  signatureDuration = freezeDuration;
  signatureRadius = radius;
  signatureAttackVFX->node->SetLocalScale(vfxScale);
}

bool IceBearAttackLogic::CastNormalAttack(float multiplier, bool) {
  // Rolled before a target is sought, so the freeze can happen even when the blow finds nobody and
  // the method returns false.
  if (hasUnlockedSignatureAttack && engineRandom.Chance(signatureFreezeRate)) FreezeAround();
  Node* target = FirstAhead();
  // The ray is narrow and can miss the current target, so that one is still struck if it lives and
  // is within reach.
  if (!target && targetAttack && !targetAttack->IsDead() && CanReach(*targetAttack)) target = TargetAttackTransform();
  if (target) CauseNormalAttack(*target, multiplier);
  return target;
}

void IceBearAttackLogic::FreezeAround() {
  signatureAttackVFX->Play();
  const Vec3 center = signatureAttackVFX->node->Position();
  for (Collider* near : OverlapSphere(center, signatureRadius * ConstValue::TILE_TO_MET, targetLayerMask))
    if (auto* victim = near->Get<IFreezeable>()) victim->Freeze(signatureDuration);
}

Node* IceBearAttackLogic::FirstAhead() const {
  // The ray starts one up vector above the node's position. CheckCanAttackCharacter has to come
  // first, because CanReach is given a dereferenced IDamageable.
  for (const RayHit& hit : RaycastAll({node->Position() + up, node->Forward()}, GetAttackRange(), targetLayerMask))
    if (CheckCanAttackCharacter(*hit.collider->node) && CanReach(*hit.collider->Get<IDamageable>()))
      return hit.collider->node;
  return nullptr;
}

void IceBearAttackLogic::CauseNormalAttack(Node& target, float multiplier) {
  const SkillData& force = *Bear().skill1->skillData;
  auto* victim = target.Get<IFreezeable>();
  if (victim && Bear().IsInIceForceState() && engineRandom.Chance(force.rateEffect))
    victim->Freeze(force.effectDuration);
  MageAttackLogic::CauseNormalAttack(target, multiplier);
}

bool IceBearAttackLogic::IsTargetInAttackRange(const Node& target, float) {
  BaseHeroSkill& ultimate = *Bear().ultimateSkill;
  // The range passed in is ignored. While the ultimate is ready and skill2 is not free to use, its
  // range decides how near he must come; otherwise his own does.
  const bool isNext = ultimate.CanUseSkill() && !Bear().skill2->isFreeToUse;  // a frenzy comes before it
  return MageAttackLogic::IsTargetInAttackRange(target,
                                                isNext ? ultimate.skillData->ConvertRangeAttack() : GetAttackRange());
}

}  // namespace Varnholt
