/*
 * Runs a mine from hidden, through a countdown, to its blast. A hero in the trigger circle sets
 * _isTriggered, which blocks any second start. StartExplode then sets two things going side by
 * side: the routine with its beeps and pulses, and a delayed call to Explode. Both take their
 * length from timeExplore, so changing one without the other pulls them apart.
 */
#include "game/buildings/traps/trap.h"

#include "engine/figures/figure.h"
#include "engine/graphics/renderer.h"
#include "engine/tweens/tween.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/traps/trap_config.h"
#include "game/combat/attacks/physics_helper.h"
#include "game/combat/attacks/trigger_checker.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

// The four beeps play at 0.4, 0.55, 0.7 and 0.85.
constexpr float firstBeepVolume = 0.4f, louderEachBeep = 0.15f;
constexpr float brightestRange = 0.9f;  // of a paint that lets half of the ground through
constexpr Color armed(1, 1, 1), alarmed(1, 0, 0);

void Trap::OnStart() {
  BaseBuilding::OnStart();
  if (!BattleController::instance) return;
  attackerChecker->onTriggerEnter.Add(this, &Trap::OnExplode);
  renderer->SetActive(_isTriggered);
}

void Trap::InitOnSpawn(Vec3 position, Quat rotation) {
  BaseBuilding::InitOnSpawn(position, rotation);
  // Makes a mine that is spawned anew ready to go off once more.
  _isTriggered = false;
  renderer->SetActive(false);
}

void Trap::OnDisable() {
  // A blast still pending must not happen after the mine is disabled.
  CancelCalls();
  if (BattleController::instance) renderer->SetActive(false);
}

void Trap::ApplyBuildingStats(const BuildingConfig& config) {
  BaseBuilding::ApplyBuildingStats(config);
  // Cloned before the writes below, which would otherwise change the config for every mine that
  // shares it. The countdown time is the one value kept from the original.
  trapConfig = Clone(*trapConfig);
  trapConfig->radius = config.ConvertDamageRadius();
  trapConfig->atkRange = config.ConvertAttackRange();
  trapConfig->damage = config.attackDamage;
  // Two different radii: the trigger circle uses the attack range, while the disc shows how far
  // the blast goes.
  attackerChecker->Get<SphereCollider>()->SetRadius(trapConfig->atkRange);
  attackRange->SetLocalScale(trapConfig->radius);
  if (!BattleController::instance) return ShowAttackRange();
  BattleController::instance->AddTowerToList(reportName);
  HideAttackRange();
}

// ---- set off

void Trap::OnExplode(Collider& other) {
  static const Tag player = "Player";
  if (_isTriggered || !BattleController::IsGamePlaying() || BattleController::IsNewEndGame()) return;
  // Both the tag and the layer have to match.
  if (other.node->tag == player && heroLayer.Has(other.node->GetLayer())) StartExplode();
}

void Trap::StartExplode() {
  _isTriggered = true;
  StartRoutine(IEExplode());
  After("Explode", trapConfig->timeExplore);
}

Routine Trap::IEExplode() {
  if (isShowRange) ShowAttackRange();
  renderer->SetActive(true);
  // Chosen so that the shrinking pauses still add up to timeExplore. For 2 seconds the first is 2
  // / 4 + 0.02 * 3 / 2 = 0.53, followed by 0.51, 0.49 and 0.47, together 2.
  const float first = trapConfig->timeExplore / COUNT_TIME + DECREASE_TIME * (COUNT_TIME - 1) / 2;
  for (int beep = 0; beep < COUNT_TIME; ++beep) {
    const float seconds = first - DECREASE_TIME * float(beep);
    if (isShowRange) ShowRange(seconds);
    ShowRangeModel(seconds);
    if (SoundManager::instance)
      SoundManager::instance->PlayLandmineCountdown(firstBeepVolume + louderEachBeep * float(beep));
    co_await Seconds(seconds);
  }
}

void Trap::ShowRange(float t) {
  auto paint = [this](float opacity) {
    ParameterValues values;
    values.SetFloat("_Opacity", opacity);
    if (attackCheckerRenderer) attackCheckerRenderer->SetValues(values);
  };
  // Half the pause to brighten and half to fade, so each pulse ends as the next beep starts.
  Sequence(this)
      .Then(Tween::Value(this, 0.0f, brightestRange, t / 2, paint))
      .Then(Tween::Value(this, brightestRange, 0.0f, t / 2, paint));
}

void Trap::ShowRangeModel(float t) {
  auto paint = [this](Color color) {
    // Looked up at each step, so the tween copes with a model that is missing.
    if (Figure* model = GetRenderer()) model->tint = color;
  };
  Sequence(this)
      .Then(Tween::Value(this, armed, alarmed, t / 2, paint))
      .Then(Tween::Value(this, alarmed, armed, t / 2, paint));
}

void Trap::Explode() {
  VFXPoolManager::SpawnVFXSafe(explosionVFX, node->Position());
  // When the fight has ended during the countdown, the mine still bursts for show but hurts
  // nobody.
  if (!BattleController::IsNewEndGame()) HurtHeroes();
  if (shakeCameraEvent) shakeCameraEvent->Raise();
  DeSpawnEnemy();
  if (SoundManager::instance) SoundManager::instance->PlayExplosion();
}

void Trap::HurtHeroes() {
  // Reaches as far as the blast radius, so heroes who never touched the trigger circle can be hit
  // as well.
  for (Collider* body : PhysicsHelper::SphereCast(node->Position(), trapConfig->radius, heroLayer)) {
    auto* hero = body->Get<BaseHeroController>();
    if (!hero) continue;
    hero->CheckTakeDamage(trapConfig->damage, true, false, this);
    // Adds the configured damage for each hero hit, whatever CheckTakeDamage returned.
    if (BattleController::instance) BattleController::instance->AddDmgTowerToList(reportName, trapConfig->damage);
  }
}

}  // namespace Varnholt
