/*
 * Controls a lich who shoots skulls and, after a summoning, vanishes to appear elsewhere near the
 * squad. SumonBlink plays the summoning and starts IESummonBlink, which waits, picks a place and
 * hands it to AttackAfterSummon; that moves him, and IEAttackAfterTeleport shoots through
 * NormalSkullBall after a pause. Both routines wait out a stun before they go on. The search for a
 * place uses the squad controller that Init stores.
 */
#include "game/monsters/lich.h"

#include "engine/navigation/navigation.h"
#include "engine/random/random.h"
#include "game/battle/battle_controller.h"
#include "game/combat/attacks/character_attack_logic.h"
#include "game/combat/character/character_stas_controller.h"
#include "game/combat/character/character_visual.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/helpers/vn_utils.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/animation/lich_instanced_animation_controller.h"
#include "game/monsters/reactions/monster_freeze_component.h"
#include "game/monsters/reactions/monster_knockback_component.h"

namespace Varnholt {

constexpr float firstCooldown = 2, shootsAfterBlink = 0.5f;  // seconds
constexpr int mostTries = 50;
// Metres.
constexpr float depthOfRing = 1;  // in which he appears, at the end of his range
constexpr float groundWithin = 100, nearSquad = 2;

LichInstancedAnimationController& Lich::LichAnim() const {
  // A cast to a reference throws when the controller is of another type, so a lich has to be set
  // up with this one.
  return dynamic_cast<LichInstancedAnimationController&>(*characterVisual->animatorControl);
}

void Lich::ResetForReuse() {
  RangedBoneMonster::ResetForReuse();
  isAttackInSummonBlink = false;
}

void Lich::InitOnSpawn(Vec3 position, Quat rotation) {
  RangedBoneMonster::InitOnSpawn(position, rotation);
  characterAttackLogic->attackCooldown = firstCooldown;
}

void Lich::Init(bool isByThrone, int newLevel, ISpawner* sender, std::function<void(BaseMonster&)> onRemove,
                const Heroes* listHeroes, bool isFollowCharacter, const CharacterStasConfig* newConfig) {
  RangedBoneMonster::Init(isByThrone, newLevel, sender, std::move(onRemove), listHeroes, isFollowCharacter, newConfig);
  characterGroupController = CharacterGroupController::instance;
}

void Lich::LookAt(Vec3 targetPosition, bool canForceRotate) {
  // While he attacks, only a forced turn gets through, which is why the blink and the skulls force
  // theirs.
  if (canForceRotate || !IsAttacking()) RangedBoneMonster::LookAt(targetPosition, canForceRotate);
}

// ---- skulls

void Lich::NormalSkullBall() {
  // Read once, so that the shot and the delay at the end agree.
  const bool shoots = HasTarget();
  // Released even without a target, or the pause and the blocks on knockback and frost would
  // outlast the skill.
  isPauseSkillCooldown = false;
  skillInUse = nullptr;
  if (knockbackComponent) knockbackComponent->isBlockKnockback = false;
  if (freezeComponent) freezeComponent->canFreeze = true;
  if (shoots) {
    // An attack frame still pending from an earlier attack would go off during this one.
    CancelCalls("LogicOnAttackFrame");
    LookAt(characterAttackLogic->GetTargetAttackPosition(), true);
    SetIsAttacking(true);
    characterVisual->PlayAttackAnimation();
    ProcessLogicNormalAttack();
  }
  EndAttackDelay(shoots ? timeWaitCallEndAttack : 0, nullptr);
  isCancelAllActionByMove = false;
}

// ---- the blink

void Lich::PlaySummonAnim() {
  LichAnim().PlaySummon();
  VFXPoolManager::SpawnVFXSafe(buffVFXPrefab, Position());
}

void Lich::SumonBlink() {
  PlaySummonAnim();
  StartRoutine(IESummonBlink());
}

Routine Lich::IESummonBlink() {
  isAttackInSummonBlink = true;
  co_await Seconds(timeSpawn);
  VFXPoolManager::SpawnVFXSafe(vfxTeleWindup, Position());
  co_await Seconds(timeTeleportAfterSummon);
  co_await Until([this] { return !IsStunned; });
  // Chosen after the waits, so that it fits where the squad stands by now.
  const Vec3 place = FindPlaceToAppear();
  // The effect shows at the new place while he is still vanishing from the old one, which
  // announces him.
  VFXPoolManager::SpawnVFXSafe(vfxTele, place);
  co_await Seconds(LichAnim().PlayTeleportStartAnimation());
  AttackAfterSummon(place);
}

void Lich::AttackAfterSummon(Vec3 position) {
  node->SetPosition(position);
  if (HasTarget()) LookAt(TargetAttack()->Position(), true);
  LichAnim().PlayTeleportEndAnimation();
  StartRoutine(IEAttackAfterTeleport());
  RefillAtkCooldown();
}

Routine Lich::IEAttackAfterTeleport() {
  co_await Seconds(shootsAfterBlink);
  co_await Until([this] { return !IsStunned; });
  NormalSkullBall();
}

Vec3 Lich::FindPlaceToAppear() {
  // Read anew for each blink, since his range may have changed.
  maxRange = characterStasController->GetAttackRange();
  for (int i = 0; i < mostTries; ++i)
    if (const Vec3 place = RandomPos(maxRange - depthOfRing, maxRange); IsAgentOnNavMesh(place)) return place;
  // After 50 misses he takes walkable ground near a last random point, without asking for a way to
  // the squad.
  return VNUtils::SampleNavMeshPosition(RandomPos(maxRange - depthOfRing, maxRange), groundWithin);
}

/// Around the squad; where towers are defended, around the middle of the map.
Vec3 Lich::RandomPos(float min, float max) const {
  const bool defends = BattleController::instance && BattleController::instance->isInDefender;
  const Vec3 centre = defends || !characterGroupController ? Vec3(0) : characterGroupController->node->Position();
  constexpr Vec2 quadrants[]{{-1, -1}, {1, 1}, {-1, 1}, {1, -1}};
  const Vec2 quadrant = quadrants[engineRandom.Below(4)];
  // Each axis gets its own distance and sign, so he appears near a corner of a square: with 5 and
  // 6, about 7.1 to 8.5 from the centre.
  const float a = engineRandom.Float(min, max), b = engineRandom.Float(min, max);
  return centre + Vec3(quadrant.x * a, 0, quadrant.y * b);
}

bool Lich::IsAgentOnNavMesh(Vec3 position) const {
  // The simple test goes first and spares a path search for points off the ground.
  if (!IsOnGround(position)) return false;
  // Without a squad there is nobody to reach, and ground to stand on is enough.
  if (!characterGroupController) return true;
  const Vec3 squad = characterGroupController->node->Position();
  const Found<Vec3> way = FindPath(position, squad);
  // A path may stop short at a barrier, so its end has to lie within 2 metres of the squad; a way
  // that ends 5 metres off is refused.
  return !way.empty() && glm::length(Flat(way.back() - squad)) < nearSquad;
}

}  // namespace Varnholt
