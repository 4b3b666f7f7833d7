#pragma once
#include "engine/scenes/component.h"
#include "game/data/game_resource.h"

namespace Engine {
class Label;
class Panel;
class PanelLook;
}  // namespace Engine

namespace Varnholt {

class ItemRewardShowUI;

/// A day of the calendar. A tap takes what it brings, once it is its turn.
class ItemUIDayDailyReward : public Component {
public:
  void SetData(int day, std::vector<GameResource> resources);
  void LoadBg();

  void OnStart() override;

private:
  Task<> Claim();

  Ref<Label> txtDay;
  Ref<Node> contentListResource;
  Ref<ItemRewardShowUI> itemRewardShowUI;  // a template
  Ref<Panel> bg;
  Ref<PanelLook> bgNormal, bgCanClaim;
  Ref<Node> tagClaimed, vfxClaim;
  FIELDS(ItemUIDayDailyReward, txtDay, contentListResource, itemRewardShowUI, bg, bgNormal, bgCanClaim, tagClaimed,
         vfxClaim)

  int _day = 0;
  std::vector<GameResource> listResources;
};

}  // namespace Varnholt
