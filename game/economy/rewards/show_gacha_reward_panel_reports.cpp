/*
 * Reports chest clicks and their outcomes to analytics. Each click is kept in `lastClick` with its
 * open type and time. A success takes both from there, while a failure is told its open type and
 * takes only the time. A click must therefore be logged before the draw it leads to, and a newer
 * click replaces the one before.
 */
#include "engine/format/number.h"
#include "engine/reflection/static.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/time/world_time_api.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/rewards/gacha_draw.h"
#include "game/economy/rewards/show_gacha_reward_panel.h"

namespace Varnholt {

namespace {

struct LastClick {
  ChestOpenType openType{};
  // Empty until the first click; `SecondsSinceClick` then gives 0.
  std::optional<DateTime> at;
};
Static<LastClick> lastClick;

double SecondsSinceClick() {
  return lastClick->at ? (WorldTimeAPI::GetCurrentDateTime() - *lastClick->at).TotalSeconds() : 0;
}

CoreAnalytic::Parameters About(ChestType chestType, ChestOpenType openType) {
  // The text of the enum value is lowered and given a suffix, so a value written `Big` would be
  // sent as `big_chest`.
  return {{EventParam::chest_type, ToLower(EnumToText(TypeOf<ChestType>(), int64_t(chestType))) + "_chest"},
          {EventParam::open_type, ToLower(EnumToText(TypeOf<ChestOpenType>(), int64_t(openType)))}};
}

void LogClick(const char* event, ChestType chestType, ChestOpenType openType) {
  lastClick = {openType, WorldTimeAPI::GetCurrentDateTime()};
  CoreAnalytic::SafeLogEvent(false, event, About(chestType, openType));
}

}  // namespace

void ShowGachaRewardPanel::LogChestShopClick(ChestType chestType, ChestOpenType openType) {
  LogClick(EventName::chest_shop_click, chestType, openType);
}

void ShowGachaRewardPanel::LogChestReopenClick(ChestType chestType, ChestOpenType openType) {
  LogClick(EventName::chest_reopen, chestType, openType);
}

void ShowGachaRewardPanel::LogChestOpenSuccess(ChestType chestType, const GameResource& reward) {
  const GameResourceAnalyticData item = CacheGameConfigs::Get().GetAnalyticForResource(reward);
  // The click isn't cleared by a report, so ten rewards of one draw give ten events with the same
  // open type.
  CoreAnalytic::Parameters parameters = About(chestType, lastClick->openType);
  parameters[EventParam::open_time] = SecondsSinceClick();
  parameters[EventParam::item_rarity] = item.rarity;
  parameters[EventParam::item_name] = item.name;
  CoreAnalytic::SafeLogEvent(false, EventName::chest_open_success, parameters);
}

bool ShowGachaRewardPanel::WasFree() { return lastClick->openType == ChestOpenType::Free; }

void ShowGachaRewardPanel::LogChestOpenFailed(ChestType chestType, ChestOpenType openType) {
  CoreAnalytic::Parameters parameters = About(chestType, openType);
  parameters[EventParam::open_time] = SecondsSinceClick();
  CoreAnalytic::SafeLogEvent(false, EventName::chest_open_failed, parameters);
}

}  // namespace Varnholt
