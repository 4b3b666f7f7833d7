/*
 * Runs the war dance from the cast to the images that follow it. UseSkill ends a dance still
 * running and hands RealUseSkill to CastUltimate; IEShow then places the attack box, waits for the
 * active time, cleans up and spawns the images. `isActive` tells BreakOff and OnDie whether there
 * is a dance to end. Each image has a routine of its own, which throws through the dancer's
 * boomerang skill.
 */
#include "game/heroes/kits/blade_dancer/war_dance_skill.h"

#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_controller.h"
#include "game/heroes/kits/blade_dancer/blade_dancer_illusion.h"
#include "game/heroes/kits/blade_dancer/boomerang_blades_skill.h"
#include "game/heroes/kits/blade_dancer/war_dance_attack_box.h"

namespace Varnholt {

// A refresh during the dance is dropped; End resets the cooldown afterwards in any case.
void WarDanceSkill::ForceRefresh() {
  if (!isActive) BladeDancerSkill::ForceRefresh();
}

void WarDanceSkill::EnableIllusion(float rateDmg, int minIllusionNum, int maxIllusionNum,
                                   const std::string& boomerangSkillName, float timeThrowBoomerang) {
  enableIllusion = true;
  illusionRateDmg = rateDmg;
  minIllusions = minIllusionNum;
  maxIllusions = maxIllusionNum;
  throwAnimation = boomerangSkillName;
  timeThrow = timeThrowBoomerang;
}

void WarDanceSkill::UseSkill() {
  BreakOff();
  BladeDancerSkill::UseSkill();
  CastUltimate([this] { RealUseSkill(); });
}

void WarDanceSkill::RealUseSkill() {
  if (isActive) return;  // cast twice under one banner
  // Tested here and not in UseSkill, because he may die or the battle may end between the two. No
  // dance follows on this path, so the attacking state is cleared here.
  if (baseHeroOwner->IsDead() || BattleController::IsGameEnd()) return baseHeroOwner->SetIsAttacking(false);
  dance = StartRoutine(IEShow());
}

Routine WarDanceSkill::IEShow() {
  isActive = true;
  ShakeCamera();
  attackBoxObj = Dancer().CastWarDance(attackBoxPrefab, *skillData, impactVfxPrefab, attackVfxPrefab);
  // Kept as a value, since the box is destroyed before the images are placed around it.
  const Vec3 place = attackBoxObj->node->Position();
  co_await Seconds(skillData->timeActiveSkill);

  End();
  DestroyAttackBox();
  if (onSkillDone) onSkillDone();
  SpawnIllusions(place);
}

void WarDanceSkill::End() {
  isActive = false;
  Dancer().EndCastWarDance();
  ResetCooldown();
}

void WarDanceSkill::BreakOff() {
  if (!isActive) return;
  // Stopped first, or the routine would wake later, end a dance that is not its own and spawn
  // images.
  dance.Stop();
  End();
  DestroyAttackBox();
}

void WarDanceSkill::OnDie() {
  // This also stops the images' pending throws. End runs only for a dance in progress, so a death
  // at another time leaves the cooldown alone.
  StopAllRoutines();
  if (isActive) End();
  DismissImages();
}

void WarDanceSkill::DestroyAttackBox() {
  if (attackBoxObj) Destroy(attackBoxObj->node);
}

// ---- her images

void WarDanceSkill::SpawnIllusions(Vec3 attackBoxPos) {
  // Images destroy themselves after their catch, so the empty references are swept out before new
  // ones join.
  std::erase_if(illusions, [](const Ref<BladeDancerIllusion>& earlier) { return !earlier; });
  if (!enableIllusion) return;
  const int start = engineRandom.Below(360);
  // The upper bound is left out: 2 and 5 give two to four images.
  const int count = isUnlockedMythicLevel ? maxIllusionNumMythic : engineRandom.Int(minIllusions, maxIllusions);
  for (int i = 0; i < count; ++i) {
    // Even steps around the circle from a random start: four images from 10 degrees stand at 10,
    // 100, 190 and 280, and each looks towards the centre.
    const Vec3 outward = FromDegrees({0, float(start) + float(i) * 360 / float(count), 0}) * forward;
    const Vec3 place = attackBoxPos + outward * skillData->ConvertDamageRadius();
    BladeDancerIllusion* illusion = Copy(illusionPrefab, place, LookRotation(-outward), EnvironmentRoot());
    illusion->Appear(throwAnimation);
    illusions.emplace_back(illusion);
    StartRoutine(IEThrowBoomerang(illusion));
  }
}

void WarDanceSkill::DismissImages() {
  // The member is emptied before the loop, so no dismissed image stays in the list.
  for (const Ref<BladeDancerIllusion>& illusion : std::exchange(illusions, {}))
    if (illusion) Destroy(illusion->node);
}

Routine WarDanceSkill::IEThrowBoomerang(Ref<BladeDancerIllusion> illusion) {
  co_await Seconds(timeThrow);
  if (!illusion) co_return;
  // The image is held by reference and tested again, as it may be dismissed while the blade is in
  // flight.
  const auto onCatch = [illusion](Vec3) {
    if (illusion) illusion->CatchBlades();
  };
  Node& thrower = *illusion->node;
  Dancer().GetBoomerangBladesSkill().SpawnBoomerangBlades(thrower, thrower.Forward(), illusionRateDmg, onCatch);
}

}  // namespace Varnholt
