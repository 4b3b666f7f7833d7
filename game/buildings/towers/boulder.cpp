/*
 * Carries a boulder forward frame by frame until a hero or wall is hit, the ground runs out or the
 * fight ends. Each of these calls Destroy, so OnDestroy is the single place for the explosion, the
 * shake and the sound. Init hands over the damage, shared with the burn zone, and starts the
 * ground check, which then keeps scheduling itself.
 */
#include "game/buildings/towers/boulder.h"

#include "engine/loop/loop.h"
#include "engine/navigation/navigation.h"
#include "engine/scenes/scenes.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/battle/cameras/cam_shake_manager.h"
#include "game/buildings/towers/boulder_burn_trigger.h"
#include "game/buildings/towers/ziggurat.h"
#include "game/combat/attacks/trigger_checker.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

constexpr float betweenLooks = 0.5f;  // seconds

void Boulder::Init(Ziggurat& ziggurat, float damage) {
  _ziggurat = &ziggurat;
  _damage = damage;
  burnTrigger->Init(damage);
  After("CheckOnGround", betweenLooks);
}

void Boulder::OnStart() { attackerChecker->onTriggerEnter.Add(this, &Boulder::CheckDmg); }

void Boulder::OnFrame() {
  if (BattleController::IsNewEndGame()) return Destroy(node);
  _rotation += rotateSpeed * Time::Frame();
  // Only the model turns. If the node itself turned, its Forward would swing round and the boulder
  // would leave its course. At the default speeds it makes one full turn in 5 metres.
  renderer->SetLocalRotation(TurnAbout(right, _rotation));
  node->SetPosition(node->Position() + node->Forward() * moveSpeed * Time::Frame());
}

void Boulder::CheckOnGround() {
  if (!NearestGround(node->Position(), rollsWithin)) return Destroy(node);
  After("CheckOnGround", betweenLooks);
}

void Boulder::CheckDmg(Collider& other) {
  static const Tag player = "Player", wall = "Wall";
  // Contacts that arrive after Destroy are ignored, so one boulder hits once at most.
  if (!IsAlive() || (other.node->tag != player && other.node->tag != wall)) return;
  Destroy(node);
  if (auto* hero = other.Get<BaseHeroController>()) hero->CheckTakeDamage(_damage, true, false, _ziggurat.Get());
}

void Boulder::OnDestroy() {
  // Nodes also go when a scene closes or the game quits; no effects may be spawned then.
  if (IsSceneClosing() || IsQuitting()) return;
  VFXPoolManager::SpawnVFXSafe(explosionPrefab, node->Position());
  if (!Ziggurat::IsHeardAt(node->Position())) return;
  CamShakeManager::ShakeCamera(CamShakePower::LIGHT);
  if (SoundManager::instance) SoundManager::instance->PlayExplosion();
}

}  // namespace Varnholt
