/*
 * Walks a line by coroutine, since the usual frame logic is switched off. SetPointMove puts both
 * ends on the nav mesh and starts IeMove; at each arrival Repath starts the next leg the other
 * way, and fires are laid as it goes. A hit can set off two separate rolls, one for the eruption
 * and one for the burning aura. At death the line passes to the children, shifted sideways.
 */
#include "game/monsters/slimes/magma_slime.h"

#include "engine/base/log.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "game/battle/core_battle_scene_stuff.h"
#include "game/combat/attacks/area_attack_dmg.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/attacks/physics_helper.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/health_component.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/helpers/vn_utils.h"
#include "game/monsters/slimes/ground_hazard.h"
#include "game/monsters/slimes/slime_auras.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

constexpr float atLineEnd = 0.25f, groundNearLine = 10;  // metres
constexpr float secondsBetweenFires = 1, fireTick = 0.5f;
constexpr float nearestChildLine = 0.25f, farthestChildLine = 1.1f;

void MagmaSlime::OnStart() {
  BaseSlimeController::OnStart();
  characterHeath->onPlayerGetHit.Add(this, &MagmaSlime::CheckActivePassiveEffect);
}

void MagmaSlime::Init(bool isByThrone, int level, ISpawner* sender, std::function<void(BaseMonster&)> onRemove,
                      const Heroes* listHeroes, bool, const CharacterStasConfig* newConfig) {
  // The caller's wish to follow is ignored: false goes down in its place, the attack logic is
  // switched off and the state is set to idle, which leaves the walking to IeMove.
  BaseSlimeController::Init(isByThrone, level, sender, std::move(onRemove), listHeroes, false, newConfig);
  characterAttackLogic->ToggleAttackChecker(false);
  characterAttackLogic->SetEnabled(false);
  ChangeState(idleState.Get());
  auraSlimeBurn->SetData("Player");
  auraSlimeBurn->SetDmg(GetBasicDamage());
}

// ---- its line

void MagmaSlime::SetPointMove(Vec3 start, Vec3 end) {
  // It would never arrive at an end in the water.
  startPos = VNUtils::SampleNavMeshPosition(start, groundNearLine);
  endPos = VNUtils::SampleNavMeshPosition(end, groundNearLine);
  direction = Normalized(end - start);
  dirMove = 0;
  // A full interval to begin with, so that the first fire falls with the first step and not a
  // second later.
  timeMove = secondsBetweenFires;
  // The old walk has to end first, or two coroutines would pull at the slime and share one fire
  // clock.
  moveCoroutine.Stop();
  // Measured after the snapping, which can bring both ends together. On so short a line IeMove
  // would arrive and turn about without end.
  if (glm::length(Flat(endPos - startPos)) <= atLineEnd) return Idle();
  moveCoroutine = StartRoutine(IeMove(startPos));
}

Routine MagmaSlime::IeMove(Vec3 target) {
  for (;;) {
    co_await NextFrame();
    // While it is held up, the fire clock stands still along with the walk.
    if (!CanThink() || IsPlaced()) continue;
    timeMove += Time::Frame();
    // This coroutine ends here and Repath puts the next leg in `moveCoroutine`, so that
    // SetPointMove can stop whichever leg is under way.
    if (glm::length(Flat(target - Position())) <= atLineEnd) co_return Repath();
    Move(target, characterStasController->GetMovementSpeed());
    if (timeMove < secondsBetweenFires) continue;
    SpawnAreaAttackOnMove();
    timeMove = 0;
  }
}

void MagmaSlime::Repath() {
  dirMove = 1 - dirMove;
  moveCoroutine = StartRoutine(IeMove(dirMove == 1 ? endPos : startPos));
}

void MagmaSlime::SpawnAreaAttackOnMove() {
  Node* patch = Copy(*fireDmg->node, Position(), Quat(1, 0, 0, 0), CoreBattleSceneStuff::EnvironmentRoot());
  auto* fire = patch->Get<AreaAttackDmg>();
  fire->SetData(1, this, vfxImpactFire, timeAttackArea, fireTick, 1);
  patch->SetLocalScale(slimeSizeConfig->GetScale(size));
  fire->SetTimeParticle();
  GroundHazard::Remove(*patch, timeAttackArea);
}

// ---- when it is struck

void MagmaSlime::GetStopHit(IDamageable* attacker, bool applyKnockBack) {
  BaseSlimeController::GetStopHit(attacker, applyKnockBack);
  if (!IsDead() && engineRandom.Chance(rateActiveAttack)) CastAttack();
}

void MagmaSlime::CastAttack() {
  if (attackVFX) ShowAnew(*attackVFX);
  PlayAttackSound();
  for (Collider* near : PhysicsHelper::SphereCast(Position(), aoeRadius, characterAttackLogic->targetLayerMask))
    if (auto* victim = near->Get<IDamageable>())
      victim->CheckTakeDamage(characterStasController->generalConfig.dmg, true, false, this, true, true);
}

void MagmaSlime::CheckActivePassiveEffect(IDamageable*, bool, float) {
  if (!IsDead()) auraSlimeBurn->TryFlareUp(passiveBurnRate);
}

Task<> MagmaSlime::SpawnSlimesWhenDead() {
  // The sideways shift follows the world axis that the line runs along least: for a direction of
  // (0.9, 0, 0.4) that is z. An exact diagonal takes x.
  const Vec3 across = std::abs(direction.x) > std::abs(direction.z) ? Vec3(0, 0, 1) : Vec3(1, 0, 0);
  return Split(false, [across, start = startPos, end = endPos](BaseSlimeController& child, int number) {
    const bool isEven = number % 2 == 0;
    // Even children go to one side and odd ones to the other, each between 0.25 and 1.1 metres
    // out. The distance is drawn for each child, which keeps two on the same side from sharing a
    // lane as a rule.
    const Vec3 offset = across * engineRandom.Float(nearestChildLine, farthestChildLine) * (isEven ? 1.0f : -1.0f);
    Fling(child, child.Position() + offset);
    auto* magma = child.Get<MagmaSlime>();
    if (!magma) return LogError(child.node->name + " can't walk a line: a magma slime splits into its own kind");
    // The first leg leads to the first argument, so even children set out for the parent's start
    // and odd ones for its end.
    magma->SetPointMove((isEven ? start : end) + offset, (isEven ? end : start) + offset);
  });
}

}  // namespace Varnholt
