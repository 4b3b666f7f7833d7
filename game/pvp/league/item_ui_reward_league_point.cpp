/*
 * Shows one point on the way through a tier and pays out its chest at a tap. SetData sets the
 * state that the later calls go by. A tap goes through CheckAndClaim, which either claims or just
 * shows the rewards for a moment. ClaimAsync shows the chest as claimed at once and takes that
 * back if the claim isn't paid.
 */
#include "game/pvp/league/item_ui_reward_league_point.h"

#include "engine/animation/clip_player.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/economy/rewards/item_reward_show_ui.h"
#include "game/pvp/data_league_manager.h"
#include "game/pvp/league/show_rw_league.h"
#include "game/pvp/league/ui_league_manager.h"

namespace Varnholt {

constexpr float infoStays = 1;  // seconds

void ItemUiRewardLeaguePoint::OnStart() { Get<Button>()->clicked.Add(this, &ItemUiRewardLeaguePoint::CheckAndClaim); }

void ItemUiRewardLeaguePoint::SetData(GameLeagueRank rank, GameLeagueTier tier, int star, bool hasClaim, float posX,
                                      std::vector<GameResource> rewards, bool isClaimable) {
  node->SetActive(true);
  _rank = rank;
  _rewards = std::move(rewards);
  _isClaimable = isClaimable;
  txtStar->SetText(std::to_string(star));
  iconRank->node->SetActive(isRank);
  iconRank->SetSprite(SpriteDataManager::Instance()->GetIconRank(int(tier)));
  Rectangle& area = AreaOf(*node);
  area.SetAnchoredPosition({posX, area.AnchoredPosition().y});
  // Comes after _isClaimable is set, since the animation is chosen by it.
  ShowClaimed(hasClaim);
  LoadListReward();
}

/// A chest that can be opened rattles.
void ItemUiRewardLeaguePoint::ShowClaimed(bool hasClaim) {
  _isHasClaim = hasClaim;
  // A badge has no chest to switch or to rattle.
  if (isRank) return;
  boxClaimed->SetActive(hasClaim);
  boxNotClaim->SetActive(!hasClaim);
  _anim->Play(_isClaimable && !hasClaim ? "ChestVibrate" : "Rest");
}

// ---- a tap

/// What the badge of a tier stands for is paid by itself.
void ItemUiRewardLeaguePoint::CheckAndClaim() {
  if (isRank || !_isClaimable || _isHasClaim) return ShowRewardInfo();
  Claim();
}

void ItemUiRewardLeaguePoint::Claim() {
  // While a claim is waiting for its answer, _isClaiming keeps a second one from being sent.
  if (!isRank && _isClaimable && !_isClaiming) ClaimAsync();
}

Task<> ItemUiRewardLeaguePoint::ClaimAsync() {
  _isClaiming = true;
  ShowClaimed(true);
  SoundManager::instance->PlayChestOpen();
  const bool isPaid = co_await DataLeagueManager::Instance()->ClaimRewards({_rank}, "league_milestones");
  EventDispatcher::PostEvent(EventID::LoadNotify);
  // The component may be gone after the wait, so its fields are touched only below this check.
  if (!IsAlive()) co_return;
  _isClaiming = false;
  // _isClaimable is still set here, so the chest rattles again and can be tapped once more.
  if (!isPaid) co_return ShowClaimed(false);
  _isClaimable = false;
  UILeagueManager::Instance()->RewardPopup()->ShowListReward(_rank, _rewards, nullptr);
}

// ---- what it pays

void ItemUiRewardLeaguePoint::LoadListReward() {
  ItemRewardShowUI::ShowList(parentListRw, itemReward, _rewards);
  info->SetActive(false);
}

void ItemUiRewardLeaguePoint::ShowRewardInfo() {
  if (_rewards.empty()) return;
  UILeagueManager::Instance()->ShowInPlaceOfLast(info);
  // Another tap starts the time anew; otherwise the call left from the first tap would hide the
  // list too early.
  CancelCalls("HideRewardInfo");
  After("HideRewardInfo", infoStays);
}

void ItemUiRewardLeaguePoint::HideRewardInfo() { info->SetActive(false); }

}  // namespace Varnholt
