/*
 * Starts with the light off and turns it on only if a win panel exists and names this hero as its
 * best.
 */
#include "game/battle/results/hero_victory_light_setup.h"

#include "game/battle/results/win_panel.h"
#include "game/heroes/hero_skin_chooser.h"

namespace Varnholt {

void HeroVictoryLightSetup::OnStart() {
  particle->SetActive(false);
  const auto* panel = Find<WinPanel>();
  if (panel && panel->GetMvpId() == Get<HeroSkinChooser>()->heroId) SetVictory();
}

}  // namespace Varnholt
