/*
 * Fills one place in the stage strip with the icon of its map type and its number.
 */
#include "game/battle/hud/pve_stage_item_ui.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"

namespace Varnholt {

void PVEStageItemUI::SetData(CampaignMapType mapType, int round) {
  const Ref<Sprite>* other = sprOthers.Find(mapType);
  // Boss and survival come before any entry in sprOthers, and a type without an entry gets sprRpg.
  imgIcon->SetSprite(mapType == CampaignMapType::Boss       ? sprBoss
                     : mapType == CampaignMapType::Survival ? sprSurvival
                     : other                                ? *other
                                                            : sprRpg);
  txtRound->SetText(std::to_string(round));
}

}  // namespace Varnholt
