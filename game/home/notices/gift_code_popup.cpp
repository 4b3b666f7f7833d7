/*
 * Redeems gift codes, typed in or left over from an earlier try. Redeem checks the code with the
 * backend, rolls the rewards, has the code marked as used together with a note of them, and Pay
 * hands out what the note holds. Because payment goes through the note, PayEarlierCodes can finish
 * a try whose answer got lost. isRedeeming keeps both ways in from overlapping.
 */
#include "game/home/notices/gift_code_popup.h"

#include "engine/base/strings.h"
#include "engine/data/json.h"
#include "engine/files/device.h"
#include "engine/reflection/static.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/pop_in.h"
#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/reward_claim.h"

namespace Varnholt {

using Qov::QovApp;

/// A code that the backend was asked to mark as used.
struct UsedGiftCode {
  // Kept because the claim's key has only the id, while asking the backend again takes the code.
  std::string code;
  std::vector<GameResource> rewards;  // rolled
  FIELDS(UsedGiftCode, code, rewards)
};

// Start of each note's key: id 12 gives "gift code 12". OfKind finds the notes by it.
static const char* const claims = "gift code ";
static Static<bool> isRedeeming;

/// One code at a time, also when the popup that began with it has gone.
struct Redemption {
  // Does not look whether a redemption is already running, so callers test isRedeeming first. As a
  // local of the coroutine it lasts across the waits and clears the flag on each way out.
  Redemption() { *isRedeeming = true; }
  ~Redemption() { *isRedeeming = false; }
};

static void ShowInvalidCode() {
  NotificationController::instance->Initialize()
      .SetErrorTitle()
      .SetText(Localized("GIFT_CODE_INVALID"))
      .WithYesButton(Localized("RETRY"), nullptr)
      .Show();
}

void GiftCodePopup::OnStart() {
  btnClaim->clicked.Add(this, [this] { OnClickClaim(); });
}

void GiftCodePopup::OnEnable() { ClearCode(); }
void GiftCodePopup::ClearCode() { inputCode->SetText(""); }

Task<> GiftCodePopup::OnClickClaim() {
  if (*isRedeeming) co_return;
  if (Device::GetReachability() == Device::Reachability::None) co_return ChestDataManager::ShowNetworkErrorMessage();
  const Redemption redemption;
  const auto rewards = co_await Redeem(std::string(Trimmed(inputCode->Text())));
  // With the popup gone only the display is skipped; Pay has handed out the rewards by then.
  if (!IsAlive()) co_return;
  if (!rewards) co_return ChestDataManager::ShowNetworkErrorMessage();
  if (rewards->empty()) co_return ShowInvalidCode();
  ShowClaimed(*rewards, nullptr, {this, &GiftCodePopup::ClearCode});
  Get<PopIn>()->Close();
}

// Nothing at all means it could not be settled now, an empty list that the code is no good or has
// nothing left to pay, and otherwise the list is what was paid.
Task<std::optional<std::vector<GameResource>>> GiftCodePopup::Redeem(std::string code) {
  QovApp& app = QovApp::Instance();
  // Compared after the waits, so that a change of player meanwhile doesn't pay the code to
  // somebody else.
  const std::string player = app.id;
  const auto answer = co_await app.httpClient.GenericRequest<Qov::RetrieveGiftCodeResponse>(
      Qov::QovHttpPathConst::PostCheckGiftCodeRoute, Qov::MethodType::Post, Qov::RetrieveGiftCodeCommand{{}, code},
      {.showLoading = true});
  if (app.id != player) co_return std::nullopt;
  const std::optional<Qov::RetrieveGiftCodeResponse>& found = answer.data;
  // Either the backend knows the code but it is neither used nor usable, or it refused the
  // request. A mere failure to answer is not enough to drop a note.
  if (found ? !found->consumed && !found->consumable : Qov::UnpaidClaims::IsRefused(answer)) {
    Forget(code);
    co_return std::vector<GameResource>();
  }
  if (!found) co_return std::nullopt;
  const std::string claim = claims + std::to_string(found->id);
  if (found->consumed) co_return Pay(claim);  // the answer to an earlier try may have got lost
  // Rolled before the code is used up, so the note holds the final rewards and a later try pays
  // the same ones.
  const ProcessRewardResult rolled = co_await ChestDataManager::Instance()->PreprocessListReward(found->rewards);
  if (!rolled.isSuccess) co_return std::nullopt;
  const Qov::UnpaidClaims::Notes notes = {{claim, ToJson(UsedGiftCode{code, rolled.rewards})}};
  if (!co_await app.giftCodeService.ConsumeGiftCodeAsync(found->id, notes) || app.id != player) co_return std::nullopt;
  co_return Pay(claim);
}

/// It is no good any more, and never was marked as used.
void GiftCodePopup::Forget(const std::string& code) {
  // Searched by code, since a refusal brings no id to build the key from.
  for (const auto& [claim, json] : Qov::UnpaidClaims::OfKind(claims))
    if (FromJson<UsedGiftCode>(json).code == code) Qov::UnpaidClaims::Take(claim);
}

std::vector<GameResource> GiftCodePopup::Pay(const std::string& claim) {
  // Taking the note away is what makes payment happen once: a second call finds none and returns
  // an empty list.
  const std::optional<std::string> noted = Qov::UnpaidClaims::Take(claim);
  if (!noted) return {};
  std::vector<GameResource> rewards = FromJson<UsedGiftCode>(*noted).rewards;
  const Qov::GainFor code(claim);
  ChestDataManager::Instance()->HandleRewards(rewards, "giftcode", "giftcode");
  EventDispatcher::PostEvent(EventID::LoadNotify);
  return rewards;
}

Task<> GiftCodePopup::PayEarlierCodes() {
  if (*isRedeeming) co_return;
  const Redemption redemption;
  // A list of its own, as Redeem takes notes away while the loop runs.
  const Qov::UnpaidClaims::Notes unpaid = Qov::UnpaidClaims::OfKind(claims);
  for (const auto& [claim, json] : unpaid) co_await Redeem(FromJson<UsedGiftCode>(json).code);
}

}  // namespace Varnholt
