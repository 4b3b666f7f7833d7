/*
 * Declares the card of one league tier, which gets its texts ready-made and picks its background
 * by whether the tier is the player's.
 */
#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/game_resource.h"

namespace Engine {
class ImageView;
class Label;
class Panel;
class PanelLook;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class ItemRewardLeagueRank;

/// One tier of the league.
class ItemUILeague : public Component {
public:
  void SetData(const Ref<Sprite>& icon, const std::string& name, const std::string& star, bool isMyLeague,
               const std::vector<GameResource>& rewards);

private:
  Ref<ImageView> iconLeague;
  Ref<Label> txtNameLeague, txtRequestStar;
  Ref<Node> parentListReward;
  // The template that is copied under parentListReward, once per reward.
  Ref<ItemRewardLeagueRank> itemReward;
  Ref<Panel> bg;
  // Exactly one of the two is put on bg.
  Ref<PanelLook> myLeague, notMyLeague;
  FIELDS(ItemUILeague, iconLeague, txtNameLeague, txtRequestStar, parentListReward, itemReward, bg, myLeague,
         notMyLeague)
};

}  // namespace Varnholt
