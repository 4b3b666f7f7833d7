/*
 * Adapts the map on waking: guests are switched by chapter and stage, then every spawn group below
 * the node gains levels and larger patches. This has to precede the waking of the groups, as they
 * turn their patches into points then. Fit separately scales the stats of a monster.
 */
#include "game/pve/stages/stand_in_stage.h"

#include "game/backend/qov_app.h"
#include "game/data/heroes/character_stats.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/stages/spawning/spawn_group.h"

namespace Varnholt {

static int FurtherHeroes() {
  const auto& services = ServiceContainer::instance;
  if (!services || !services->heroCollectionDataManagementService) return 0;
  return std::max(int(services->heroCollectionDataManagementService->GetTeamDataNotNull().size()) - 1, 0);
}

void StandInStage::Fit(CharacterStasConfig& stats) const {
  stats.hp *= healthFactor;
  stats.dmg *= damageFactor;
  stats.expDrop *= expFactor;
}

void StandInStage::OnWake() {
  const auto& profile = Qov::QovApp::Instance().profile;
  const int chapter = PVEDataManager::GetCurrentRPGLevel().level, stage = profile ? profile->currentRpgRound : 0;
  for (const Guest& guest : guests)
    guest.group->SetActive(chapter >= guest.fromChapter &&
                           (guest.stages.empty() || std::ranges::count(guest.stages, stage)));

  const float more =
      morePerStage * float(stage) + morePerChapter * float(chapter) + morePerHero * float(FurtherHeroes());
  for (SpawnGroup* group : node->GetAllInChildren<SpawnGroup>(true)) {
    // The comparison adds 0 or 1: in chapter 3, with 2 levels per chapter, a late stage gives 7.
    group->level += levelsPerChapter * chapter + (stage >= strongerFromStage);
    // The extra is cut to a whole number: 3 units with a share of 0.5 gain 1.
    for (SpawnPatch& patch : group->patches) patch.count += int(float(patch.count) * std::min(more, mostMore));
  }
}

}  // namespace Varnholt
