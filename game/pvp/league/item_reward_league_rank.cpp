/*
 * Shows one reward, its amount at once and its picture when that has loaded.
 */
#include "game/pvp/league/item_reward_league_rank.h"

#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/data/money_format.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

Task<> ItemRewardLeagueRank::SetData(GameResource reward) {
  txtVal->SetText(MoneyFormat::FormatMoney(reward.amount, "F1"));
  const Ref<Sprite> picture = co_await SpriteDataManager::Instance()->GetIconGamResource(reward);
  // The item may have been destroyed during the wait.
  if (IsAlive()) icon->SetSprite(picture);
}

}  // namespace Varnholt
