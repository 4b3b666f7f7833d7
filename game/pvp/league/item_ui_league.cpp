/*
 * Fills the card of one tier and adds an item for each of its rewards.
 */
#include "game/pvp/league/item_ui_league.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/data/sprite_data_manager.h"
#include "game/pvp/league/item_reward_league_rank.h"

namespace Varnholt {

void ItemUILeague::SetData(const Ref<Sprite>& icon, const std::string& name, const std::string& star, bool isMyLeague,
                           const std::vector<GameResource>& rewards) {
  iconLeague->SetSprite(icon);
  txtNameLeague->SetText(name);
  txtRequestStar->SetText(star);
  bg->SetLook(isMyLeague ? myLeague : notMyLeague);
  // Copies are added to what the list holds, so call this once per card. Their tasks aren't
  // awaited: pictures may follow later.
  for (const GameResource& reward : rewards) Copy(itemReward, parentListReward.Get())->SetData(reward);
}

}  // namespace Varnholt
