/*
 * Shows the running expedition and pays out what it has found. The controller drives it through
 * two events: the tick redraws only the time, the bar and the squad, while onAfkDataUptime reloads
 * the whole panel. A claim goes from the button through ClaimReward to PayClaim, which is handed
 * ClaimTimeRewards as the step that marks the finds as taken. The panel is reloaded during the
 * payment and after it, because the button depends on IsBeingClaimed.
 */
#include "game/home/expedition/afk_collect_popup.h"

#include "engine/format/number.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/player_day.h"
#include "game/economy/reward_claim.h"
#include "game/home/expedition/afk_collect_controller.h"
#include "game/home/expedition/afk_quick_collect_popup.h"
#include "game/home/expedition/expedition_squad.h"

namespace Varnholt {

constexpr const char* claim = "expendition_claim";

static AfkCollectController& Expedition() { return *AfkCollectController::instance; }

void AfkCollectPopup::OnWake() { Expedition().afkCollectPopup = this; }

void AfkCollectPopup::OnStart() {
  ExpeditionPopup::OnStart();
  btnOpenQuicCollect->clicked.Add(this, &AfkCollectPopup::ShowQuickCollect);
  btnClaim->clicked.Add(this, &AfkCollectPopup::OnClaimClick);
  Expedition().onTickEvent.Add(this, &AfkCollectPopup::UpdateHuntTime);
  Expedition().onAfkDataUptime.Add(this, &AfkCollectPopup::LoadData);
}

void AfkCollectPopup::LoadData() {
  const AfkCollectController& expedition = Expedition();
  listReward = expedition.GetCurrentTimeCollectRewards();
  const bool hasFinds = !listReward.empty();
  auto rateOf = [&](CurrencyType type) {
    return Localized("EXPEDITION_RATE", {expedition.GetPeriodTimeRewardAmount(type)});
  };
  // GetCurrentTime may run past the limit, so it is cut here to show the same capped time as the
  // tick does.
  UpdateHuntTime(std::min(expedition.GetCurrentTime(), AfkCollectController::MaxPeriod()));
  txtNoItemObtained->node->SetActive(!hasFinds);
  txtCoinPerHour->SetText(rateOf(CurrencyType::Coin));
  txtSoulPerHour->SetText(rateOf(CurrencyType::Soul));
  txtNoteHunt->SetText(Localized("EXPEDITION_LIMIT", {int(AfkCollectController::MaxPeriod().TotalHours())}));
  btnClaim->SetInteractable(hasFinds && !IsBeingClaimed(claim));
  ShowRewards();
  notiQuickHunt->SetActive(expedition.GetQuickCollectByAdsSlot() > 0);
  for (const Ref<Node>& sign : {notiClaim, claimLight}) sign->SetActive(hasFinds);
}

// Total hours are used so that they don't wrap at a day: 26 hours, 5 minutes and 9 seconds give
// "26:05:09".
std::string AfkCollectPopup::Written(TimeSpan time) const {
  return Format(format, {int(time.TotalHours()), time.Minutes(), time.Seconds()});
}

void AfkCollectPopup::UpdateHuntTime(TimeSpan time) {
  if (!node->IsActive()) return;
  const TimeSpan limit = AfkCollectController::MaxPeriod();
  const bool isFull = time >= limit;
  txtHuntTime->SetText(Localized("EXPEDITION_TIME", {Written(time)}));
  txtHuntTime->SetColor(isFull ? alertHuntTimeColor : normalHuntTimeColor);
  barHunt->SetRange(0, float(limit.TotalMinutes()));
  // Whole minutes only: at 90.7 minutes the bar stands at 90.
  barHunt->SetValue(std::floor(float(time.TotalMinutes())));
  isFull ? squad->Rest() : squad->March();
}

void AfkCollectPopup::ShowQuickCollect() {
  CoreAnalytic::SafeLogEvent(false, EventName::rush_claim_bt_click);
  // Hidden before the other panel opens; the callback brings this one back when that is closed.
  node->SetActive(false);
  quickConnectPopup->Show({this, [this] { node->SetActive(true); }});
}

// ---- what was found

void AfkCollectPopup::OnClaimClick() {
  CoreAnalytic::SafeLogEvent(false, EventName::expendition_claim_bt_click,
                             {{EventParam::hunted_time, Written(Expedition().GetCurrentTime())}});
  ClaimReward();
}

Task<> AfkCollectPopup::ClaimReward() {
  // Start and finds are read together before paying, so the claim is checked against the
  // expedition whose rewards are being paid.
  const auto since = Qov::QovApp::Instance().profile->dailyRewardProfile.latestReceiveAfkCollect;
  const std::vector<GameResource> found = Expedition().GetCurrentTimeCollectRewards();
  if (found.empty()) co_return;
  auto take = [since] { return Expedition().ClaimTimeRewards(since); };
  const std::string gain = Format("{0} {1}", {claim, PlayerDay::Number()});
  auto paying = PayClaim({claim, found, location, claim, take, gain});
  LoadData();
  // OnPaid needs no check here: it posts its event even if the popup is gone, and tests IsAlive
  // itself before showing anything.
  if (const auto rewards = co_await paying) OnPaid(*rewards);
  if (IsAlive()) LoadData();
}

}  // namespace Varnholt
