#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/tables/level_configs.h"

namespace Engine {
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// One stage in the strip: its kind and its number.
class PVEStageItemUI : public Component {
public:
  void Show() { bgObj->SetActive(true); }
  void Hide() { bgObj->SetActive(false); }
  void SetData(CampaignMapType mapType, int round);

private:
  Ref<Node> bgObj;
  Ref<ImageView> imgIcon;
  Ref<Label> txtRound;
  Ref<Sprite> sprRpg, sprSurvival, sprBoss;
  Map<CampaignMapType, Ref<Sprite>> sprOthers;
  FIELDS(PVEStageItemUI, bgObj, imgIcon, txtRound, sprRpg, sprSurvival, sprBoss, sprOthers)
};

}  // namespace Varnholt
