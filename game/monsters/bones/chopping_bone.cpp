#include "game/monsters/bones/chopping_bone.h"

#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/character/health_component.h"
#include "game/combat/movement/character_movement_controller.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/states/monster_states.h"

namespace Varnholt {

constexpr float heapStaysFor = 0.5f, heapGoesAfter = 1;  // seconds, once its stage has ended

void ChoppingBone::InitOnSpawn(Vec3 position, Quat rotation) {
  MeleeMonster::InitOnSpawn(position, rotation);
  curCountRevive = countRevive;
}

/// One that stood on the map from the start has come without `InitOnSpawn`.
void ChoppingBone::Init(bool isByThrone, int newLevel, ISpawner* sender, std::function<void(BaseMonster&)> onRemove,
                        const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) {
  curCountRevive = countRevive;
  MeleeMonster::Init(isByThrone, newLevel, sender, std::move(onRemove), listHeroes, isFollowCharacter, newConfig);
}

/// The next one may begin before it would have got up.
bool ChoppingBone::IsStageOver() const { return isSweptAway || BattleController::IsNewEndGame(); }

void ChoppingBone::Dead(DeathType deathType) {
  if (curCountRevive < 1 || IsStageOver()) return MeleeMonster::Dead(deathType);
  --curCountRevive;
  FallApart();
}

void ChoppingBone::FallApart() {
  if (revivalVFX) ShowAnew(*revivalVFX);
  if (freezeComponent) freezeComponent->Unfreeze();
  BreakOffSkills();
  characterVisual->PlayDeathAnimation(DeathType::Normal);
  EndEffects();
  SpawnOrbOnDead();
  characterHeath->node->SetActive(false);
  ToggleCollider(false);
  characterMovementController->StopMove();
  StartRoutine(GetUp());
}

Routine ChoppingBone::GetUp() {
  deadState->isCheckingStuck = false;
  const double risesAt = Time::Game() + timeRevive;
  co_await Until([&] { return Time::Game() >= risesAt || IsStageOver(); });
  if (IsStageOver()) co_return Leave();
  const double standsAt = Time::Game() + characterVisual->PlayRevivalAnimation();
  co_await Until([&] { return IsStageOver() || (Time::Game() >= standsAt && !BattleController::IsGameEnd()); });
  IsStageOver() ? Leave() : StandUp();
}

void ChoppingBone::StandUp() {
  if (revivalVFX) revivalVFX->SetActive(false);
  const bool isInDefender = BattleController::instance && BattleController::instance->isInDefender;
  if (isInDefender)
    ChangeState(forwardDefenderState.Get());
  else
    ChangeState(idleState.Get());
  // The dead end neither their skills nor a leap on which a boss sent them.
  BreakOffSkills();
  isControlByBoss = false;
  EndAttackNew();
  ResetCooldown();
  characterHeath->node->SetActive(true);
  characterHeath->Revival(1);
  ReleaseMovement();
  ToggleCollider(true);
}

/// Nobody has felled it for good, so it is no kill; but whoever counts on its death must hear that it has gone.
void ChoppingBone::Leave() {
  isDead = true;
  if (revivalVFX) revivalVFX->SetActive(false);
  listeners.onDead(this);
  listeners.onDead.RemoveAll();
  if (BattleController::instance) BattleController::instance->KillMonster(*this);
  FadeAway(heapStaysFor);
  After("DeSpawnEnemyOnDead", heapGoesAfter);
}

}  // namespace Varnholt
