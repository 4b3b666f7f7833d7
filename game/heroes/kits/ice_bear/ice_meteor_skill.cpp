/*
 * Times the three clips of the meteor cast and drops the ice between the punch and the last clip.
 * UseSkill starts Show, which fixes the aim, waits, and spawns either one meteor or the mythic
 * ring. Each meteor calls Land when it comes down, and only then are damage, shake and the brief
 * stop dealt out. The cast doesn't wait for the landing.
 */
#include "game/heroes/kits/ice_bear/ice_meteor_skill.h"

#include "game/battle/cameras/cam_shake_manager.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/projectiles/ice_meteor_controller.h"
#include "game/core/time/game_helper.h"
#include "game/heroes/kits/ice_bear/ice_bear_hero_controller.h"

namespace Varnholt {

constexpr float aheadWithoutTarget = 2;  // metres
constexpr float signatureSize = 1.5f;
constexpr float hitHeight = 0.5f;

void IceMeteorSkill::SetData(SkillData& data, BaseHeroController& hero, AttackType atkType) {
  IceBearSkill::SetData(data, hero, atkType);
  // It comes after the base's SetData, so that this skill's own time is the one that stays in
  // attackData.
  if (attackData) attackData->duration = customFrozenTime;
}

void IceMeteorSkill::UseSkill() {
  IceBearSkill::UseSkill();
  StartRoutine(Show());
}

Vec3 IceMeteorSkill::AimPoint() const {
  // The bear may have no target, or have lost it; then the ice comes down 2 metres ahead of him.
  const Ref<IDamageable>& target = GetCharacterAttackLogic().targetAttack;
  return target ? target->Position() : baseHeroOwner->Position() + baseHeroOwner->node->Forward() * aheadWithoutTarget;
}

Routine IceMeteorSkill::Show() {
  // The aim is taken before the bear lifts his paws, so a target that walks on meanwhile isn't
  // followed.
  const Vec3 aim = AimPoint();
  Play(ICE_METEOR_START);
  co_await Seconds(holdTime);
  Play(ICE_METEOR_PUNCH);
  co_await Seconds(timeEnableAttackCollider);
  SpawnIceMeteor(aim);
  // A dead bear plays no clip and gets a length of 0, so the cast still reaches its end and
  // onSkillDone.
  co_await Seconds(Play(ICE_METEOR_END));
  baseHeroOwner->EndAttackNew();
  if (onSkillDone) onSkillDone();
}

void IceMeteorSkill::SpawnIceMeteor(Vec3 targetPos) {
  // The ring ignores targetPos. A mythic number of 1 or less falls back to the single meteor.
  const int number = isUnlockedMythicLevel ? numMeteorMythicLevel : 1;
  if (number > 1)
    StartRoutine(RainMeteors(number));
  else
    SpawnIceMeteor(node->Position(), targetPos);
}

Routine IceMeteorSkill::RainMeteors(int number) {
  // The direction is fixed before the loop, so a bear who turns meanwhile doesn't twist the ring.
  const Vec3 first = node->Forward() * mythicSpawnRadius;
  for (int i = 0; i < number; ++i) {
    // Six meteors stand 60 degrees apart, the first one straight ahead. His position is read anew
    // each time, so the ring moves along with him.
    const Vec3 place = node->Position() + TurnAbout(up, 360.0f / float(number) * float(i)) * first;
    SpawnIceMeteor(place, place);
    co_await Seconds(delayEachMeteor);
  }
}

void IceMeteorSkill::SpawnIceMeteor(Vec3 targetPos, Vec3 targetFlyPos) {
  IceMeteorController* meteor = Copy(iceMeteorPrefab, targetFlyPos, Quat(1, 0, 0, 0), EnvironmentRoot());
  meteor->SetDestroyVfx(hasUnlockSignature ? signatureVfxPrefab : vfxPrefab);
  // The meteor may land after the skill is gone; the Ref then is empty and nothing is hit.
  const auto onHit = [skill = Ref(this), targetPos] {
    if (skill) skill->Land(targetPos);
  };
  // This size is for the meteor itself; how far the hit reaches is chosen in Land.
  meteor->SetData(targetFlyPos, dropSpeed, onHit, hasUnlockSignature ? signatureSize : 1);
}

void IceMeteorSkill::Land(Vec3 targetPos) {
  // The centre is lifted half a metre off the ground, and those who die of it are knocked back.
  Blast(targetPos + up * hitHeight, hasUnlockSignature ? damageRadiusSignature : damageRadius, true);
  CamShakeManager::ShakeCamera(CamShakePower::STRONG);
  GameHelper::StopForBlow();
}

}  // namespace Varnholt
