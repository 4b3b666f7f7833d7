/*
 * Finds the particle view at the start and clears it on destruction, if there is one.
 */
#include "game/core/widgets/clean_up_ui_particle.h"

#include "engine/particles/particle_view.h"

namespace Varnholt {

void CleanUpUIParticle::OnStart() { uiParticle = Get<ParticleView>(); }
void CleanUpUIParticle::OnDestroy() {
  if (!uiParticle.IsNone()) uiParticle->Clear();
}

}  // namespace Varnholt
