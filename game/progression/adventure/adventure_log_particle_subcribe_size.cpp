#include "game/progression/adventure/adventure_log_particle_subcribe_size.h"

#include "engine/particles/particle_view.h"
#include "engine/ui/rectangle.h"

namespace Varnholt {

constexpr float heightForOne = 1600;  // units from which one comes each second

void AdventureLogParticleSubcribeSize::OnFrame() {
  auto* particles = Get<Particles>();
  particles->SetOriginSize({rect->Size() / Get<ParticleView>()->Scale(), 0});
  particles->SetRate(rect->Height() / heightForOne);
}

}  // namespace Varnholt
