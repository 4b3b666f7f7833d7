/*
 * Finds places in the campaign through the campaign data of the service container, which must
 * exist before either lookup is called; `ToString` needs only the place itself.
 */
#include "game/data/profile/rpg_index.h"

#include "game/data/service_container.h"
#include "game/pve/campaign_data.h"

namespace Varnholt {

RpgIndex RpgIndex::LoadIndex(int chapter, int stage) {
  return ServiceContainer::instance->campaignData->GetRpgIndex(chapter, stage);
}

RpgIndex RpgIndex::LoadIndex(int index) { return ServiceContainer::instance->campaignData->GetRpgIndexByIndex(index); }

std::string RpgIndex::ToString() const { return std::to_string(chapter) + "." + std::to_string(stage); }

}  // namespace Varnholt
