/*
 * Runs the screen of the battle pass: the ladder of levels, the countdown, the popups and the
 * buttons that open them. A trophy event leads to ShowSeason, which rebuilds the ladder only for
 * another season but redraws through UpdateUIs every time. _milestoneUIs matches the levels of the
 * manager index by index, so after a change of season BuildLadder has to run before UpdateUIs.
 */
#include "game/progression/battle_pass/battle_pass_ui_manager.h"

#include "engine/tweens/tween.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/pop_in.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/event_time_countdown_helper.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/home/home_ui.h"
#include "game/progression/battle_pass/battle_pass_manager.h"
#include "game/progression/battle_pass/battle_pass_milestone_ui.h"
#include "game/progression/battle_pass/battle_pass_progress_ui.h"
#include "game/progression/battle_pass/battle_pass_reward_ui.h"
#include "game/progression/battle_pass/popup_premium_pass.h"
#include "game/progression/battle_pass/popup_unlock_milestone.h"

namespace Varnholt {

// Levels 10, 20, 30 and so on use the big template.
constexpr int levelsToBigPrize = 10;
constexpr float climbTime = 0.8f;  // seconds

void BattlePassUIManager::OnStart() {
  btnClose->clicked.Add(this, [this] { Close(); });
  btnUnlock->clicked.Add(this, [this] {
    popupUnlockMilestone->Show();
    CoreAnalytic::SafeLogEvent(false, EventName::bc_battle_pass_level_unlock);
  });
  btnPremium->clicked.Add(this, [this] { popupPremiumPass->Show(); });
  EventDispatcher::RegisterListener(EventID::UpdateBattlePassTrophy, this, &BattlePassUIManager::ShowSeason);
  ShowSeason();
  StartRoutine(GuideFirstVisit());
}

Task<> BattlePassUIManager::Close() {
  // A second call returns at once, without waiting for the first one to finish.
  if (std::exchange(isClosing, true)) co_return;
  window->Close();
  // Waits until the window has switched the node off. If the screen was destroyed meanwhile,
  // neither the unloading nor the way back home is done here.
  co_await Until([this] { return !IsAlive() || !node->IsActive(); });
  if (!IsAlive()) co_return;
  AddressableSceneManager::UnloadScene(SceneName::UIBATTLEPASS);
  if (HomeUI::Exists()) HomeUI::Instance()->BackFromBattlePass();
}

// ---- the ladder

/// Also when the next season begins behind it.
void BattlePassUIManager::ShowSeason() {
  const BattlePassManager& pass = *BattlePassManager::instance;
  // seasonShown is empty at first, so the first call builds the ladder whatever the id is, also
  // between seasons.
  if (std::exchange(seasonShown, pass.GetSeasonId()) != pass.GetSeasonId()) {
    BuildLadder();
    CountDown();
    popupPremiumPass->Hide();
    popupUnlockMilestone->Hide();
  }
  UpdateUIs();
}

void BattlePassUIManager::CountDown() {
  // Without this the countdown of the former season would go on writing to the same label.
  countdown.Stop();
  countdown = EventTimeCountdownHelper::CountdownUTCTime(BattlePassManager::instance->GetEndTime(), txtTime.Get(),
                                                         FomatTime::DaH, secondsBetweenCounts);
}

void BattlePassUIManager::BuildLadder() {
  const BattlePassManager& pass = *BattlePassManager::instance;
  for (const Ref<BattlePassMilestoneUI>& old : _milestoneUIs) Destroy(old->node);
  _milestoneUIs.clear();
  Rectangle& ladder = *scrollRect->Content();
  // The last level is copied first, to be on top, while inserting at the front keeps the list in
  // rising order: three levels are copied as 3, 2, 1 and listed as 1, 2, 3.
  for (int i = pass.GetNumMilestone(); i-- > 0;) {
    const BattlePassMilestoneData& data = pass.GetMilestoneData(i);
    const bool isBig = data.level % levelsToBigPrize == 0;
    _milestoneUIs.insert(_milestoneUIs.begin(), Copy(isBig ? bigMilestoneUI : milestoneUI, ladder.node));
    _milestoneUIs.front()->SetData(data);
  }
  goldLine->SetChildIndex(ladder.node->ChildCount() - 1);
  ladder.node->SetActive(!_milestoneUIs.empty());
  noSeason->SetActive(_milestoneUIs.empty());
  // ScrollOf and PlaceGoldLine read heights and positions, so the new copies have to be laid out
  // before either runs.
  Layout::Rebuild(ladder);
  if (_milestoneUIs.empty()) return;
  const bool isFirstVisit = PlayerPrefsData::GetFtueStep("BattlePass") == 1;
  // Set to the true level even when the view starts at the first one, so that the UpdateUIs that
  // follows does not scroll away from where the hand will point.
  reachedShown = std::max(pass.GetCurrentMilestoneIndex(), 0);
  scrollRect->SetNormalizedPosition({0, ScrollOf(isFirstVisit ? 0 : reachedShown)});
}

/// With the middle of that level in the middle of the screen, as far as the ladder goes.
float BattlePassUIManager::ScrollOf(int index) const {
  const Rectangle& ladder = *scrollRect->Content();
  // The result is 1 at the top and 0 at the bottom. In a ladder 3000 high with 1000 in view, a
  // level 1200 below the top gives above 700 and hidden 2000, so 0.65. A ladder that fits gives 1.
  const float seen = scrollRect->ViewportSize().y, hidden = ladder.Height() - seen;
  const float above = ladder.Box().Max().y - _milestoneUIs[size_t(index)]->node->LocalPosition().y - seen / 2;
  return hidden > 0 ? 1 - std::clamp(above / hidden, 0.0f, 1.0f) : 1;
}

/// Up to a level that has just been reached.
void BattlePassUIManager::FollowProgress() {
  // Nothing reached counts as the first level, so reaching that one does not scroll.
  const int reached = std::max(BattlePassManager::instance->GetCurrentMilestoneIndex(), 0);
  if (_milestoneUIs.empty() || std::exchange(reachedShown, reached) == reached) return;
  Tween::Value(this, scrollRect->NormalizedPosition().y, ScrollOf(reached), climbTime, [this](float now) {
    scrollRect->SetNormalizedPosition({0, now});
  }).With(Ease::InOutQuad);
}

// BuildLadder has to read the tutorial step first, as CheckTut moves it from 1 to 2. The wait for
// a frame comes after that.
Routine BattlePassUIManager::GuideFirstVisit() {
  co_await NextFrame();
  if (!_milestoneUIs.empty()) _milestoneUIs.front()->FreeReward()->CheckTut();
}

// ---- what changes

void BattlePassUIManager::UpdateUIs() {
  const BattlePassManager& pass = *BattlePassManager::instance;
  progressUI->SetProgress(BattlePassManager::GetTrophy());
  for (size_t i = 0; i < _milestoneUIs.size(); ++i) _milestoneUIs[i]->UpdateUIs(pass.GetMilestoneData(int(i)));
  PlaceGoldLine();
  FollowProgress();
  const bool hasPremium = pass.HasBattlePassPremium();
  btnUnlock->SetInteractable(pass.AreLevelsOnSale());
  btnPremium->SetInteractable(pass.IsPremiumOnSale());
  // Shown as long as the player has no premium pass, also out of season; the highlight needs the
  // season to be on as well.
  premiumActivated->SetActive(!hasPremium);
  premiumHighlight->SetActive(pass.IsPremiumOnSale());
  txtPrice->SetText(hasPremium ? Localized("PASS_ACTIVE") : ShopDataManager::PriceText(ShopDataManager::premiumPass));
  // A popup must not stay open over an offer that has ended, be it through a purchase or with the
  // season.
  if (!pass.IsPremiumOnSale()) popupPremiumPass->Hide();
  if (!pass.AreLevelsOnSale()) popupUnlockMilestone->Hide();
}

void BattlePassUIManager::PlaceGoldLine() {
  // Below the first level the index is -1, which makes next 0. With the last level reached there
  // is no next one, and the line is hidden.
  const size_t next = size_t(BattlePassManager::instance->GetCurrentMilestoneIndex() + 1);
  goldLine->SetActive(next < _milestoneUIs.size());
  if (next >= _milestoneUIs.size()) return;
  const Vec3 place = goldLine->Position();
  goldLine->SetPosition({place.x, _milestoneUIs[next]->LinePos().y, place.z});
}

}  // namespace Varnholt
