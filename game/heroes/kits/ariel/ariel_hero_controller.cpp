/*
 * Runs Ariel's normal attack and her mana burst. An attack first shows a cast effect; its attack
 * frame then fires a pooled shot and may call a ring of orbs. The orbs are kept in a list that a
 * burst refills up to the full number, that loses each orb when it reports its explosion, and that
 * is emptied on her death. The cooldown between bursts is counted down each frame.
 */
#include "game/heroes/kits/ariel/ariel_hero_controller.h"

#include "engine/input/keys.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/prefab_pool_spawner.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/combat/projectiles/spread_arrow_attack_box.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/classes/mage_support.h"
#include "game/heroes/kits/ariel/ariel_fire_ball_skill.h"
#include "game/heroes/kits/ariel/ariel_mana_burst_attack.h"
#include "game/heroes/kits/ariel/ariel_scorching_ray_skill.h"
#include "game/heroes/skills/hero_ability_configs.h"

namespace Varnholt {

void ArielHeroController::OnStart() {
  BaseHeroController::OnStart();
  mageSupport = Get<MageSupport>();
}

void ArielHeroController::OnFrame() {
  // May end slightly below zero, which is why the burst asks for zero or less and not for exactly
  // zero.
  if (timeManaBurst > 0) timeManaBurst -= Time::Frame();
  if (WasKeyReleased(Key::E)) NormalAttack();
  if (WasKeyReleased(Key::U)) UseUltiamte();
}

ArielFireBallSkill* ArielHeroController::GetFireBallSkill() const {
  // Yields null when the first skill is of another type, so callers have to check.
  return dynamic_cast<ArielFireBallSkill*>(skill1.Get());
}

void ArielHeroController::CancelAttackInvoke() { skill1->CancelCast(); }

// The identity rotation: whatever tilt the stun left on the visual is undone relative to its
// parent.
void ArielHeroController::OnEndStun() { heroVisualObj->SetLocalRotation(Quat(1, 0, 0, 0)); }

void ArielHeroController::UnloadStuffWhenChangeStage() {
  BaseHeroController::UnloadStuffWhenChangeStage();
  // A ray still being held would otherwise go on into the next stage. Another skill in this place
  // is left alone.
  if (auto* ray = dynamic_cast<ArielScorchingRaySkill*>(skill2.Get())) ray->EndCast();
}

void ArielHeroController::Protect(bool on) {
  on ? characterHeath->BuffShield() : characterHeath->EndBuffShield();
  SetActiveShiedSkill(on);
}

void ArielHeroController::SetAnimatorVal(int val) { characterVisual->SetInt("Ray_Value", val); }

// ---- her staff

void ArielHeroController::NormalAttack() {
  BaseHeroController::NormalAttack();
  // Belongs to the start of the attack; the shot itself leaves later, on the attack frame.
  VFXPoolManager::SpawnVFXSafe(castVFXPrefab, castParent->Position(), node->Rotation());
}

void ArielHeroController::LogicOnAttackFrame() {
  BaseHeroController::LogicOnAttackFrame();
  if (SoundManager::instance) SoundManager::instance->PlayFireAttack();
  Shoot(normalAttackImpactVFX);
  // The chance is drawn before the cooldown is looked at, so once the burst is learned every
  // attack frame uses up a random number. Swapping the conditions would shift all later draws from
  // this generator.
  if (isUnlockManaBurst && engineRandom.Float(0, 1) < rateActiveManaBurst && timeManaBurst <= 0) Burst();
}

void ArielHeroController::Shoot(const Ref<Node>& impactVFX) {
  ArrowAttackBox* prefab = prefabNormalAttack.Get();
  if (GetHeroAttackLogic()->hasUnlockedSignatureAttack) prefab = prefabNormalAttackUpgrade.Get();
  ArrowAttackBox* shot = PrefabPoolSpawner::instance->Spawn(prefab, StaffPosition(), node->Rotation());
  // A rate of 1: the shot carries the plain damage of a normal attack.
  shot->SetData(1, this, nullptr);
  shot->SetImpactVFX(impactVFX, impactVFX);
  shot->MoveToTarget(node->Forward(), characterStasController->generalConfig.attackProjectileSpeed);
  shot->SetMaxDistanceMove(heroSkillConfig->skill1.ConvertProjectileRange());
  // Tests the shot and not the unlock, so the figures reach whatever prefab can split and plain
  // shots skip them.
  if (auto* splitting = dynamic_cast<SpreadArrowAttackBox*>(shot))
    splitting->SetFollow(rateDmgSpawmMoreTime, countSpawnMore, angleSpawnMore);
}

// ---- mana burst

void ArielHeroController::CheckAndUnlockAbilitySkill() {
  BaseHeroController::CheckAndUnlockAbilitySkill();
  // Without a row for her ability, mana burst stays locked.
  if (const auto* row = AbilityRow(arielManaBurstSkillConfig->listArielManaBurstSkillLevel)) LearnManaBurst(*row);
}

void ArielHeroController::LearnManaBurst(const ArielManaBurstSkillLevel& row) {
  isUnlockManaBurst = true;
  rateActiveManaBurst = row.rateActive;
  rangeAoeManaBurst = row.rangeAoe;
  rateDmgAoeManaBurst = row.rateDmg;
  amountManaBurst = row.amount;
  speedManaBurst = row.speed;
  rangeManaBurst = row.rangeMove;
  timeManaBurst = cooldownManaBurst = row.cooldown;
}

void ArielHeroController::Burst() {
  // Restarts even if the ring is still full and no orb is added.
  timeManaBurst = cooldownManaBurst;
  std::erase_if(listManaBurst, [](const auto& orb) { return !orb; });  // a shield destroys them
  // With an amount of 4 and an empty list, orbs appear at 0, 90, 180 and 270 degrees. If a full
  // ring is still there, the loop doesn't run.
  const int missing = amountManaBurst - int(listManaBurst.size());
  for (int i = 0; i < missing; ++i) listManaBurst.push_back(NewOrb(360.f / float(amountManaBurst) * float(i)));
}

ArielManaBurstAttack* ArielHeroController::NewOrb(float angle) {
  // One metre from her on the ground plane: 0 degrees lies along x, 90 along z.
  const Vec3 place = Position() + Vec3(std::cos(glm::radians(angle)), 0, std::sin(glm::radians(angle)));
  ArielManaBurstAttack* orb = PrefabPoolSpawner::instance->Spawn(arielManaBurstAttack, place, node->Rotation());
  orb->node->SetParent(parentListManaBurst.Get());
  orb->StopAutoDestroy();
  orb->SetData(rateDmgAoeManaBurst, this, nullptr);
  orb->SetImpactVFX(impactVfxPrefabManaBurst, impactVfxPrefabManaBurst);
  orb->onExplore.RemoveAll();  // of its last flight
  // An orb that explodes leaves the list, so the next burst counts it as missing. Adding this
  // without clearing first would pile up one more listener with each reuse.
  orb->onExplore.Add(this, &ArielHeroController::Forget);
  // Speed and ranges must be set before SetMove sets the orb going.
  orb->SetDataManaBurst(speedManaBurst, rangeManaBurst, rangeAoeManaBurst);
  orb->SetMove();
  return orb;
}

void ArielHeroController::Forget(ArielManaBurstAttack* orb) { std::erase(listManaBurst, orb); }

void ArielHeroController::Dead(DeathType deathType) {
  BaseHeroController::Dead(deathType);
  // The list is emptied before the first orb goes back, so Forget can't erase from the sequence
  // being walked if an orb reports during its return.
  for (const auto& orb : std::exchange(listManaBurst, {})) PrefabPoolSpawner::instance->Despawn(orb);
}

}  // namespace Varnholt
