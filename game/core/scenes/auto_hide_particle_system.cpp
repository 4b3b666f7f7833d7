/*
 * Schedules End after the longer of the effect's duration and its longest particle lifetime, read
 * on wake: 2 and 5 seconds give 5. Showing it again cancels the pending call, so the wait starts
 * afresh.
 */
#include "game/core/scenes/auto_hide_particle_system.h"

#include "engine/particles/particles.h"

namespace Varnholt {

void AutoHideParticleSystem::OnWake() {
  if (auto* effect = Get<Particles>()) timeLeft = std::max(effect->Lifetime().most, effect->Duration());
}

void AutoHideParticleSystem::OnEnable() {
  CancelCalls("End");
  After("End", timeLeft);
}

void AutoHideParticleSystem::End() { destroyWhenFinish ? Destroy(node) : node->SetActive(false); }

}  // namespace Varnholt
