/*
 * Shows what ranks have paid, one popup after the other, from a queue. Both public calls end in
 * Show, which opens a popup only if nothing else is queued. The open one stays at the front until
 * Close has shrunk it, so a queue that isn't empty means that something is showing.
 */
#include "game/pvp/league/show_rw_league.h"

#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/sprite_data_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/rewards/item_reward_show_ui.h"
#include "game/pvp/league_helper.h"

namespace Varnholt {

constexpr float growTime = 0.35f, shrinkTime = 0.15f;  // seconds

void ShowRwLeague::OnStart() {
  btnClose->clicked.Add(this, &ShowRwLeague::Close);
  // If a popup was asked for before the start, hiding the nodes now would take it away.
  if (!showings.empty()) return;
  bg->SetActive(false);
  content->SetActive(false);
}

void ShowRwLeague::ShowListReward(GameLeagueRank rank, std::vector<GameResource> list, Callback<> acClose) {
  Show({rank, std::move(list), std::move(acClose), false});
}

void ShowRwLeague::ShowPromotionListReward(GameLeagueRank rank, std::vector<GameResource> list, Callback<> acClose) {
  Show({rank, std::move(list), std::move(acClose), true});
}

void ShowRwLeague::Show(Showing next) {
  // The rewards join this shared list when they are queued, not when their popup opens.
  std::vector<GameResource>& flying = CacheGameConfigs::Get().listBattleResource;
  flying.insert(flying.end(), next.list.begin(), next.list.end());
  showings.push_back(std::move(next));
  if (showings.size() == 1) ShowFirst();
}

void ShowRwLeague::ShowFirst() {
  const Showing& shown = showings.front();
  iconLeague->SetSprite(SpriteDataManager::Instance()->GetIconRank(int(LeagueHelper::GetTier(shown.rank))));
  txtTitle->SetText(LeagueHelper::NameOf(shown.rank));
  ItemRewardShowUI::ShowList(parentListRw, itemReward, shown.list);
  rewardContainer->SetAnchoredPosition(shown.isPromotion ? promotionAnchor : normalAnchor);
  promotion->SetActive(shown.isPromotion);
  if (shown.isPromotion) SoundManager::instance->PlayLeaguePromotion();
  btnClose->node->SetActive(false);
  bg->SetActive(true);
  content->SetActive(true);
  content->SetLocalScale(0);
  // The close button comes back only when the popup has grown to its full size.
  scaling = Tween::Scale(content, 1, growTime).With(Ease::OutBack).InRealTime().OnEnd([this] {
    btnClose->node->SetActive(true);
  });
}

void ShowRwLeague::Close() {
  // A tap during either tween is ignored, so one popup can't be taken off the queue twice.
  if (scaling.IsRunning() || showings.empty()) return;
  scaling = Tween::Scale(content, 0, shrinkTime).InRealTime().OnEnd([this] {
    btnClose->node->SetActive(false);
    content->SetActive(false);
    bg->SetActive(false);
    // Moved out first, as pop_front destroys its entry. It runs last, so whatever it queues lines
    // up behind the popups that already wait, or opens at once if there are none.
    const Callback<> onClosed = std::move(showings.front().actionOnClose);
    showings.pop_front();
    if (!showings.empty()) ShowFirst();
    onClosed();
  });
}

}  // namespace Varnholt
