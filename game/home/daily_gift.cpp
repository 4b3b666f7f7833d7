/*
 * Offers a small coin gift once a day until the regular daily rewards unlock. OnEnable hides the
 * node when those rewards are open or the stored day is today; Claim stores the day, pays, plays
 * the effect and hides the node.
 */
#include "game/home/daily_gift.h"

#include "engine/ui/rectangle.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/texts/string_format.h"
#include "game/core/time/world_time_api.h"
#include "game/core/widgets/currency_effect_manager.h"
#include "game/economy/currency_manager.h"

namespace Varnholt {

constexpr const char* dayTaken = "dailyGift";  // in the profile

// The date alone, so a claim at 23:59 is out of date a minute later.
static std::string Today() {
  return StringFormat::DateTimeToString(WorldTimeAPI::GetCurrentDateTime(), StringFormat::DateTimeFormat::OnlyDate);
}

void DailyGift::OnEnable() {
  Qov::QovApp& app = Qov::QovApp::Instance();
  const bool hasRewards =
      app.profile->TouchedRpgIndex().chapter >= Qov::RemoteConfigSDK::Values().levelRpgUnlockDailyReward;
  if (hasRewards || app.GetString(dayTaken) == Today()) node->SetActive(false);
}

void DailyGift::Claim() {
  // OnEnable compares this text with Today(), so both must keep the same format.
  Qov::QovApp::Instance().SetString(dayTaken, Today());
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Coin, coins, "home", "daily_gift");
  CurrencyEffectManager::Instance()->ShowEff({{ItemCategory::Currency, int(CurrencyType::Coin), coins}},
                                             Get<Rectangle>());
  node->SetActive(false);
}

}  // namespace Varnholt
