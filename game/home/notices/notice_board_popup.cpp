/*
 * Works through the queued letters one at a time on a single popup. Each letter is dequeued, laid
 * out with its rewards and claimed, and the closing of the reward list leads back to the dequeue
 * step. An empty queue or a letter put aside ends the round and runs the stored callback. All
 * steps share the current notice: claiming writes the rolled rewards back into it, so a second try
 * starts from those and not from the original list.
 */
#include "game/home/notices/notice_board_popup.h"

#include "engine/data/json.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/pop_in.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/widgets/update_text_and_layout.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/item_reward_battle.h"
#include "game/economy/reward_manager.h"

namespace Varnholt {

using Qov::NoticeBoardViewModel;
using Qov::QovApp;

constexpr float openingTime = 0.55f, growingTime = 0.25f, pauseBetweenRewards = 0.1f;  // seconds
constexpr float pitchStep = 0.06f;

void NoticeBoardPopup::OnStart() {
  btnClaim->clicked.Add(this, [this] { OnClickClaim(); });
  btnLater->clicked.Add(this, &NoticeBoardPopup::PutAside);
}

// ---- one letter after the other

void NoticeBoardPopup::CheckAndShowNotice(Callback<> callback) {
  onComplete = std::move(callback);
  CheckAndShowNoticeBoard();
}

void NoticeBoardPopup::CheckAndShowNoticeBoard() {
  std::optional<NoticeBoardViewModel> next = QovApp::Instance().noticeBoardService.DequeueNoticeBoard();
  next ? ShowNoticeBoard(std::move(*next)) : Finish();
}

void NoticeBoardPopup::ShowNoticeBoard(NoticeBoardViewModel next) {
  notice = std::move(next);
  isClaiming = false;
  node->SetActive(false);  // so that each letter opens anew
  node->SetActive(true);
  btnLater->node->SetActive(false);
  textMessage->ChangeTextAndResize(Localized(notice.message));
  for (Node* old : parentItemReward->Children()) Destroy(old);
  parentItemReward->SetActive(!notice.rewards.empty());
  std::vector<Ref<Node>> tiles;
  for (const GameResource& reward : notice.rewards) {
    ItemRewardBattle* tile = Copy(itemReward, parentItemReward.Get());
    tile->SetData(reward, false, false, false);
    // Tiles start at no size and stay unseen until LayOut grows them in turn.
    tile->node->SetLocalScale(0);
    tiles.push_back(tile->node);
  }
  StartRoutine(LayOut(std::move(tiles)));
}

Routine NoticeBoardPopup::LayOut(std::vector<Ref<Node>> tiles) {
  // Three tiles start at about 0.55, 0.65 and 0.75 seconds with pitches 1, 1.06 and 1.12. Growing
  // takes 0.25 seconds, longer than the pause, so neighbours overlap.
  co_await RealSeconds(openingTime);
  float pitch = 1;
  for (const Ref<Node>& tile : tiles) {
    Tween::Scale(tile, 1, growingTime).With(Ease::OutBack).InRealTime();
    if (SoundManager::instance) SoundManager::instance->PlayRewardLands(false, pitch);
    pitch += pitchStep;
    co_await RealSeconds(pauseBetweenRewards);
  }
}

void NoticeBoardPopup::PutAside() {
  if (!isClaiming) Finish();
}

void NoticeBoardPopup::Finish() {
  Get<PopIn>()->Close();
  // The member is emptied before the call, so a callback that starts a new round can store its own
  // without losing it here.
  std::exchange(onComplete, {})();
}

// ---- what comes with it

Task<> NoticeBoardPopup::OnClickClaim() {
  // Stops a second tap while the claim is under way. After a success the flag stays set until
  // ShowNoticeBoard clears it for the next letter, so a paid one can be neither claimed again nor
  // put aside.
  if (std::exchange(isClaiming, true)) co_return;
  const bool isPaid = co_await ReceiveRewards();
  if (!IsAlive()) co_return;
  if (!isPaid) {
    isClaiming = false;
    btnLater->node->SetActive(true);
    co_return ChestDataManager::ShowNetworkErrorMessage();
  }
  RewardManager::Instance()->ShowListReward(notice.rewards, false, {this, &NoticeBoardPopup::CheckAndShowNoticeBoard});
}

/// Also when the home screen goes meanwhile.
Task<bool> NoticeBoardPopup::ReceiveRewards() {
  QovApp& app = QovApp::Instance();
  // A copy, because another player may be signed in by the time an await returns; the later
  // comparisons then end the claim without paying.
  const std::string player = app.id;
  auto roll = [this] {
    const Qov::GainFor letter(notice.Claim());
    return ChestDataManager::Instance()->PreprocessListReward(notice.rewards);
  };
  ProcessRewardResult rolled = co_await roll();
  if (app.id != player) co_return false;
  notice.rewards = std::move(rolled.rewards);
  notice.rewards.insert(notice.rewards.end(), rolled.missing.begin(), rolled.missing.end());
  if (!rolled.isSuccess) {  // what was rolled stays
    const std::string claim = notice.Claim();
    // A claim already noted keeps its plain key; otherwise the key gets the unsent prefix, as
    // ClaimNotice has not been called for it on this path.
    const bool mayBeHeard = Qov::UnpaidClaims::IsNoted(claim);
    co_await Qov::UnpaidClaims::Note({{mayBeHeard ? claim : Qov::UnpaidClaims::unsent + claim, ToJson(notice)}});
    co_return false;
  }
  if (!notice.isClaimed && !co_await app.noticeBoardService.ClaimNotice(notice)) co_return false;
  // Take has to agree before anything is paid. No await stands between this check and
  // HandleRewards, so the player can't change in between; keep it that way.
  if (app.id != player || !Qov::UnpaidClaims::Take(notice.Claim())) co_return false;
  const Qov::GainFor letter(notice.Claim());
  ChestDataManager::Instance()->HandleRewards(notice.rewards, "notice", "notice");
  EventDispatcher::PostEvent(EventID::LoadNotify);
  co_return true;
}

}  // namespace Varnholt
