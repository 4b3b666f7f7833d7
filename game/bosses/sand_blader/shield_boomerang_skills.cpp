/*
 * Two ways to throw the shield and get it back, on a common base. UseSkill starts the Throw of the
 * subclass, which aims, marks the way, waits for its clips, lets the shield go and calls Fly. Fly
 * then ties the flight to new marks and to OnCatchShield, so the throw goes on after the skill
 * itself has returned to idle. The first skill queues its own repeats through the boss; the second
 * makes a single move out and back.
 */
#include "game/bosses/sand_blader/shield_boomerang_skills.h"

#include "game/battle/core_battle_scene_stuff.h"
#include "game/bosses/sand_blader/sand_blader_boss.h"
#include "game/combat/attacks/attack_box.h"
#include "game/combat/projectiles/boomerang_controller.h"
#include "game/combat/projectiles/chakram_controller.h"
#include "game/monsters/animation/plain_drivers.h"
#include "game/monsters/animation/sand_blader_animator_controller.h"
#include "game/monsters/skills/skill_config_extensions.h"

namespace Varnholt {

// ---- what both have in common

void ShieldThrowSkill::UseSkill() {
  monster->Idle();
  BaseSimpleMonsterSkill::UseSkill();
  StartRoutine(Throw());
}

Node* ShieldThrowSkill::FlightRoot() { return CoreBattleSceneStuff::EnvironmentRoot(); }

void ShieldThrowSkill::Aim() {
  FaceTarget();
  // Measured from the spawner, where the flight begins, and not from the middle of the boss.
  const Vec3 way =
      monster->HasTarget() ? Flat(monster->TargetAttack()->Position() - boomerangSpawner->Position()) : Vec3(0);
  // With no target, or one right at the spawner, there is no direction, so the boss's own is used.
  aim = way == Vec3(0) ? node->Rotation() : LookRotation(way);
}

/// The rim reaches farther than the middle flies.
void ShieldThrowSkill::MarkWay(Vec3 from, Quat rotation, float length) {
  // Marks that have ended by themselves leave empty references, which would pile up over a long
  // flight.
  std::erase_if(marks, [](const Ref<AOEIndicator>& mark) { return !mark; });
  // A width of 2 and a flight of 8 give a mark 9 long.
  const Vec3 size{_indicatorSize.x, 0, length + _indicatorSize.x / 2};
  marks.emplace_back(BaseSimpleMonsterSkill::InstantiateAOEIndicator(Flat(from), rotation, AOEIndicatorType::LONG, size,
                                                                     timeShowIndicator));
}

void ShieldThrowSkill::Fly(int moves, float stay) {
  auto* boomerang = thrown->Get<BoomerangController>();
  boomerang->SetMoveNumber(moves);
  boomerang->SetData(
      *skillData, monster->node, monster->characterAttackLogic->targetLayerMask, [this](Vec3) { OnCatchShield(); },
      stay);
  boomerang->onReachTarget.Add(this, [this] {
    // Reaching a target sets the flag, and the next change of the stay state uses it up. A change
    // that finds it unset has no further target before it, so the way home is announced.
    hasNextTarget = true;
    InstantiateAOEIndicator(thrown->Position(), thrown->Rotation());
  });
  boomerang->onChangeStayState.Add(this, [this, stay] {
    if (!std::exchange(hasNextTarget, false)) StartRoutine(AnnounceReturn(stay));
  });
}

Routine ShieldThrowSkill::AnnounceReturn(float stay) {
  // A stay of 2 s and a mark of 0.5 s give a wait of 1.5 s, so the mark fills up just as the stay
  // ends.
  co_await Seconds(stay - timeShowIndicator);
  // The shield may have gone during the wait. The way home is measured only now, because the boss
  // may have moved.
  if (!thrown) co_return;
  const Vec3 way = Flat(monster->Position() - thrown->Position());
  MarkWay(thrown->Position(), LookRotation(way), glm::length(way));
}

void ShieldThrowSkill::OnCatchShield() {
  if (!monster->IsDead()) ShowHeldShield(true);
}

/// A shield that is out comes back as long as somebody can catch it.
void ShieldThrowSkill::PutAway() {
  for (const Ref<AOEIndicator>& mark : std::exchange(marks, {}))
    if (mark) mark->Destroy();
  if (monster->IsDead()) Destroy(std::exchange(thrown, nullptr));
}

// ---- from target to target

void ShieldBoomerangSkill::Configure(const Value& params) {
  ShieldThrowSkill::Configure(params);
  _totalNumThrow = SkillConfigExtensions::NumTarget(params);
}

void ShieldBoomerangSkill::SetData(const SkillData& data) {
  ShieldThrowSkill::SetData(data);
  // The scale of the prefab counts as a radius here, hence twice its x for the width.
  _indicatorSize = {2 * attackBoxPrefab->node->LocalScale().x, 0, data.ConvertProjectileRange()};
}

void ShieldBoomerangSkill::UseSkill() {
  ShieldThrowSkill::UseSkill();
  // With three throws in all, counts 1 and 2 queue another and 3 does not.
  SandBladerBossOf(*this).SetIsUsingShieldBoomerang(++_curNumThrow < _totalNumThrow);
}

Routine ShieldBoomerangSkill::Throw() {
  SandBladerBoss& boss = SandBladerBossOf(*this);
  boss.AnimatorControl().PlayShieldBoomerangStart();
  Aim();
  AnnounceThrow();
  // The two waits add up to the time of the mark: 1 s with 0.3 s for the throw is 0.7 and then
  // 0.3.
  co_await Seconds(timeShowIndicator - timeThrowBoomerang);
  boss.AnimatorControl().PlayShieldBoomerangEnd();
  co_await Seconds(timeThrowBoomerang);
  // Keeps the boss from starting a queued skill until OnCatchShield clears it, although the boss
  // is idle again soon after the throw.
  boss.SetThrowingShield(true);
  AttackBox& shield = LetGo(attackBoxPrefab);
  shield.SetData(skillData->rateDamage, monster.Get(), nullptr);
  shield.SetImpactVFX(impactVfxPrefab, impactVfxPrefab);
  Fly(skillData->minTarget, skillData->timeActiveSkill);
  ReturnIdleAfterSkill();
}

void ShieldBoomerangSkill::OnCatchShield() {
  ShieldThrowSkill::OnCatchShield();
  if (!monster->IsDead()) SandBladerBossOf(*this).SetThrowingShield(false);
}

// ---- far out

void MegaShieldBoomerangSkill::SetData(const SkillData& data) {
  ShieldThrowSkill::SetData(data);
  _indicatorSize = {width, 0, data.ConvertProjectileRange()};
}

Routine MegaShieldBoomerangSkill::Throw() {
  auto& clips = *monster->Get<SandBladerInstancedAnimationController>();
  Aim();
  const float start = clips.PlayShieldBoomerangStart();
  // The sum of the three waits below, so it has to be set before the mark is made. AnnounceReturn
  // uses the same time for the way back.
  timeShowIndicator = start + timeCharge + timeThrowBoomerang;
  AnnounceThrow();
  co_await Seconds(start);
  clips.PlayShieldBoomerangLoop();
  co_await Seconds(timeCharge);
  clips.PlayShieldBoomerangEnd();
  co_await Seconds(timeThrowBoomerang);
  LetGo(boomerangPrefab).SetData(skillData->rateDamage, monster.Get(), impactVfxPrefab, interval, timeStay);
  Fly(1, timeStay);
  ReturnIdleAfterSkill();
}

}  // namespace Varnholt
