/*
 * Throws one chakram, or a fan of them at the mythic level, and remembers them until the cast
 * animation is over. With the signature, each one that still exists then starts a follow-up:
 * smaller pieces at the mythic level, otherwise a second whole one after a delay. First throws and
 * follow-ups alike go through SpawnChakram, which sets up the damage and the flight on the same
 * object.
 */
#include "game/heroes/kits/blade_dancer/chakram_skill.h"

#include "engine/physics/physics.h"
#include "engine/random/random.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/combat/projectiles/chakram_controller.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"

namespace Varnholt {

constexpr float splitSize = 0.75f, splitRateDmg = 0.3f;  // parts of a whole one

void ChakramSkill::UnlockSignature(float delay) {
  hasUnlockSignature = true;
  delayTime = delay;
}

void ChakramSkill::UseSkill() {
  BladeDancerSkill::UseSkill();
  StartRoutine(Show());
}

Routine ChakramSkill::Show() {
  const float length = baseHeroOwner->PlaySkillAnim(skillData->skillName);
  co_await Seconds(timeEnableAttackCollider);

  ShakeCamera();
  baseHeroOwner->SetIsAttacking(false);
  const Vec3 hand = baseHeroOwner->Position() + Dancer().GetBoomerangLocalPosition();
  std::vector<Ref<Node>> thrown;
  for (Quat way : Fan(node->Forward(), isUnlockedMythicLevel ? spreadAmount : 1, spreadAngle))
    thrown.push_back(SpawnChakram(hand, way, skillData->rateDamage));
  // Only what remains of the clip is waited for: a clip of 1.2 s with its release at 0.5 s leaves
  // 0.7 s. The follow-up therefore starts from wherever the chakram has got to by then.
  co_await Finish(length - timeEnableAttackCollider);

  if (!hasUnlockSignature) co_return;
  for (const Ref<Node>& chakram : thrown) {
    // A chakram that is gone by now has no place to follow up from.
    if (!chakram) continue;
    if (isUnlockedMythicLevel)
      SpawnChakramMythic(*chakram);
    else
      StartRoutine(IEThrowSecondChakram(chakram->Position()));
  }
}

Node* ChakramSkill::SpawnChakram(Vec3 pos, Quat dir, float rateDmg) {
  ChakramController* chakram = Copy(chakramPrefab, pos, dir, EnvironmentRoot());
  chakram->SetData(rateDmg, baseHeroOwner.Get(), impactVfxPrefab, interval, skillData->timeActiveSkill);
  chakram->Get<BoomerangController>()->SetData(*skillData, baseHeroOwner->node, LayerAttack(), {}, stayDuration);
  return chakram->node;
}

void ChakramSkill::SpawnChakramMythic(const Node& whole) {
  // By default the pieces leave at -120, 0 and 120 degrees to the flight of the whole one, and the
  // three together carry 0.9 of its damage rate.
  for (Quat way : Fan(whole.Forward(), spreadAmount, spreadAngleMythic))
    SpawnChakram(whole.Position(), way, skillData->rateDamage * splitRateDmg)->SetLocalScale(splitSize);
}

// The place comes as a value, so the first chakram may vanish during the delay. The target is
// looked for only after it.
Routine ChakramSkill::IEThrowSecondChakram(Vec3 firstChakramPos) {
  co_await Seconds(delayTime);
  SpawnChakram(firstChakramPos, LookRotation(DirectionToAnyTarget(firstChakramPos)), skillData->rateDamage);
}

Vec3 ChakramSkill::DirectionToAnyTarget(Vec3 from) const {
  // Only those the hero may attack count, and one of them is picked at random. With nobody in
  // range the ring goes off in a random direction along the ground.
  std::vector<Vec3> ways;
  for (const Collider* near : OverlapSphere(from, skillData->ConvertRangeAttack(), LayerAttack()))
    if (baseHeroOwner->CheckCanAttackCharacter(*near->node)) ways.push_back(Flat(near->node->Position() - from));
  if (!ways.empty()) return ways[size_t(engineRandom.Below(int(ways.size())))];
  return {engineRandom.Float(-1, 1), 0, engineRandom.Float(-1, 1)};
}

}  // namespace Varnholt
