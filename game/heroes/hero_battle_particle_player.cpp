/*
 * Switches a hero's battle effects on and off and keeps its tomb. An effect that isn't assigned is
 * passed over, so a hero may lack some of them. The tomb is a copy that outlives each call, held
 * in one reference until it is removed.
 */
#include "game/heroes/hero_battle_particle_player.h"

#include "engine/particles/particles.h"
#include "game/heroes/skills/base_hero_skill.h"

namespace Varnholt {

static void ToggleVFX(const Ref<Particles>& vfx, bool isOn) {
  if (vfx) isOn ? vfx->Play() : vfx->Stop();
}

void HeroBattleParticlePlayer::PlayAppearVFX() { ToggleVFX(appearVFX, true); }

void HeroBattleParticlePlayer::PlayRevivalVFX() { ToggleVFX(revivalVFX, true); }

void HeroBattleParticlePlayer::PlayUnlockUltimateVFX() { ToggleVFX(vfxUnlockUltimate, true); }

void HeroBattleParticlePlayer::ToggleUltimateReadyVFX(bool isOn) { ToggleVFX(vfxUltimateReady, isOn); }

void HeroBattleParticlePlayer::ToggleVfxReviveImmortal(bool isOn) {
  if (vfxReviveImmortal) vfxReviveImmortal->SetActive(isOn);
}

void HeroBattleParticlePlayer::SetMovingSpeedVfx(SPEED_TYPE speedType) {
  if (!movingVFX) return;
  movingVFX->node->SetActive(true);
  movingVFX->SetSpeed(speedType);
}

void HeroBattleParticlePlayer::SpawnTomb() {
  // Clears the last tomb first, even if no new one can follow; otherwise its reference would be
  // overwritten and it would stay on the field.
  RemoveTomb();
  if (!tombPrefab) return;
  Vec3 place = (tombTransform ? *tombTransform : *node).Position();
  // It hangs under the environment and not under the hero, so it stays put when the hero moves and
  // has to be removed explicitly.
  tombObject = Copy(*tombPrefab, place, LookRotation(-forward), BaseHeroSkill::EnvironmentRoot());
}

void HeroBattleParticlePlayer::RemoveTomb() { Destroy(tombObject); }

}  // namespace Varnholt
