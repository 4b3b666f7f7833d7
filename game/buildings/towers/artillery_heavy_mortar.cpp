/*
 * Adds sound and effects to a lobbed shot, and hurts the characters around the ball when it
 * bursts.
 */
#include "game/buildings/towers/artillery_heavy_mortar.h"

#include "engine/particles/particles.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

void ArtilleryHeavyMortar::OnDecided() {
  if (shootVfx) shootVfx->Play();
}

void ArtilleryHeavyMortar::OnLaunched(BallisticShell&) {
  if (SoundManager::instance) SoundManager::instance->PlayArtilleryAttack();
}

void CannonBall::Burst() {
  HurtCharacters();
  // Scaled by _radius, so the prefab has to be made for a blast of 1 m.
  if (Node* burst = VFXPoolManager::SpawnVFXSafe(explodeVfxPrefab, node->Position())) burst->SetLocalScale(_radius);
  if (SoundManager::instance) SoundManager::instance->PlayExplosion();
}

}  // namespace Varnholt
