#include "game/battle/hud/pve_stage_item_ui.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"

namespace Varnholt {

void PVEStageItemUI::SetData(CampaignMapType mapType, int round) {
  if (mapType == CampaignMapType::Boss) imgIcon->SetSprite(sprBoss);
  if (mapType == CampaignMapType::Survival) imgIcon->SetSprite(sprSurvival);
  if (mapType == CampaignMapType::Explorer) imgIcon->SetSprite(sprRpg);
  txtRound->SetText(std::to_string(round));
}

}  // namespace Varnholt
