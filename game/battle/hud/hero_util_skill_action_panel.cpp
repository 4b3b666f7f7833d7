/*
 * Hands heroes their ultimate buttons and stops the game for a banner when an ultimate is cast. A
 * cast waits out an open card offer, then adds its banner, pauses the game and restarts the timer;
 * Hide undoes all this for the whole group and runs the callbacks gathered meanwhile. The index of
 * the showing hero is both the number of casts in the group and the sign that one is up, so it
 * must return to 0 with each Hide.
 */
#include "game/battle/hud/hero_util_skill_action_panel.h"

#include "engine/scenes/scenes.h"
#include "engine/tweens/tween.h"
#include "engine/ui/rectangle.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_event_logging.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/hud/ui_ultimate_skill_count_down.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/time/game_helper.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/first_battle/ftue_unlock_hero.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

constexpr float slideWay = 1200, slideTime = 0.45f;  // banners come from the right and the left in turn
// On a panel 2796 high this makes 850.
constexpr float bannerDistance = 850.0f / 2796;      // between two, of the screen's height
constexpr int offerPollingTime = 500;                // milliseconds

void HeroUtilSkillActionPanel::OnStart() { GameEventManager::ListenToEnd(this, &HeroUtilSkillActionPanel::EndBattle); }

void HeroUtilSkillActionPanel::OnDisable() {
  // The pause must not outlast the panel. If banners were up, Hide also runs the waiting
  // callbacks, but not while the scene closes, when their objects may be going too.
  GameHelper::ResumeGlobal(*this);
  if (currHeroShowingIndex > 0 && IsAlive() && !IsSceneClosing()) Hide();
}

// ---- buttons

void HeroUtilSkillActionPanel::LoadHeroUltimate(BaseHeroController& hero) {
  if (!instance) return;
  auto& buttons = instance->heroUltimateCooldowns;
  // With all buttons taken, the hero goes without one.
  auto free = std::ranges::find_if(buttons, [](const auto& button) { return button->IsFree(); });
  if (free != buttons.end()) (*free)->LoadData(hero);
}

void HeroUtilSkillActionPanel::UnlockUltimate(int heroId) {
  if (!instance) return;
  instance->hasUnlockUltimate = true;
  for (const auto& button : instance->heroUltimateCooldowns) button->UnlockUltimate(heroId);
}

UIUltimateSkillCountDown* HeroUtilSkillActionPanel::GetHeroTarget(int heroId) {
  if (!instance) return nullptr;
  for (const auto& button : instance->heroUltimateCooldowns)
    if (button->HeroId() == heroId) return button.Get();
  return nullptr;
}

// ---- banners

void HeroUtilSkillActionPanel::ShowHeroUtil(int heroId, std::function<void()> onHide) {
  bool isOff = CoreData::Exists() && CoreData::Instance()->globalData.isOffUltimateBanner;
  // Each way without a banner still runs the callback, so that a caller who waits for it can go
  // on.
  if (!instance || isOff || FtueUnlockHero::HidesUltimateBanner() || BattleController::IsCheatMode()) return onHide();
  instance->ShowAfterOffer(heroId, std::move(onHide));
}

Task<> HeroUtilSkillActionPanel::ShowAfterOffer(int heroId, std::function<void()> onHide) {
  while (IsAlive() && BattleUIManager::IsShowingLevelUpPanel()) co_await Delay(offerPollingTime);
  // The wait may outlive the panel, so its members mustn't be touched before this check. Here the
  // callback is dropped; a panel that is merely inactive, or a battle that has ended, runs it at
  // once below.
  if (!IsAlive()) co_return;
  if (!IsActive() || BattleController::IsGameEnd()) co_return onHide();
  onHideHeroUltilPanel.push_back(std::move(onHide));
  Show(heroId);
}

void HeroUtilSkillActionPanel::Show(int heroId) {
  // Counted over the panel's whole life, so only the first cast is logged here.
  if (countUltimate++ == 0) LogFirstUltimate(heroId);
  // One sound for a group: casts that join an open one stay silent.
  if (currHeroShowingIndex == 0 && SoundManager::instance) SoundManager::instance->PlayUltimate();
  parentIcon->SetActive(false);
  heroUtilSkillPanel->SetActive(true);
  // The banner gets the index from 0, while the log below gets the count from 1.
  ShowHero(currHeroShowingIndex++, heroId);
  if (BattleController::instance)
    BattleController::instance->battleEventLogging->LogUltimateCastEvent(currHeroShowingIndex);
  GameHelper::PauseGlobal(*this);
  // Each further cast starts the time anew, so the whole group stays until showing_time after the
  // last one.
  hiding.Stop();
  hiding = StartRoutine(HideLater());
}

/// Above the middle of the screen. Those after the third look in over its lower edge.
float HeroUtilSkillActionPanel::BannerHeight(int index) const {
  // For a panel 2796 high the banners sit at 0, 850, -850 and, from the fourth on, -1398.
  constexpr float parts[] = {0, bannerDistance, -bannerDistance, -0.5f};
  return AreaOf(*heroUtilSkillPanel).Height() * parts[std::min(index, 3)];
}

Task<> HeroUtilSkillActionPanel::ShowHero(int index, int heroId) {
  if (!HeroCollectionDB::instance) co_return;
  Node* model = co_await HeroCollectionDB::instance->GetBannerUltimate(heroId);
  // Loading takes time, and the group may have been hidden meanwhile. A banner added then would
  // have missed the Hide that should remove it.
  if (!IsAlive() || !model || currHeroShowingIndex == 0) co_return;
  Node* banner = Copy(*model, heroUtilSkillPanel.Get());
  // Even indices start at the right, odd ones at the left.
  AreaOf(*banner).SetAnchoredPosition({index % 2 ? -slideWay : slideWay, BannerHeight(index)});
  // Game time stands still under a banner, so the slide runs in real time, as does the wait in
  // HideLater.
  Tween::MoveAnchored(&AreaOf(*banner), {0, BannerHeight(index)}, slideTime).With(Ease::OutQuint).InRealTime();
  banners.push_back(banner);
}

Routine HeroUtilSkillActionPanel::HideLater() {
  co_await RealSeconds(showing_time);
  Hide();
}

void HeroUtilSkillActionPanel::Hide() {
  GameHelper::ResumeGlobal(*this);
  currHeroShowingIndex = 0;
  for (const Ref<Node>& banner : std::exchange(banners, {})) Destroy(banner);
  heroUtilSkillPanel->SetActive(false);
  parentIcon->SetActive(true);
  // Last, and from a list already emptied: a callback that casts another ultimate finds the panel
  // reset and opens a new group.
  for (const auto& onHide : std::exchange(onHideHeroUltilPanel, {})) onHide();
}

void HeroUtilSkillActionPanel::LogFirstUltimate(int heroId) const {
  if (!BattleController::instance || !HeroCollectionManager::Exists()) return;
  const BattleController& battle = *BattleController::instance;
  CoreAnalytic::Parameters params{{EventParam::game_number, battle.gameNumber},
                                  {EventParam::attacker_power, HeroCollectionManager::Instance()->GetTeamPower()}};
  if (battle.battleMode == BattleMode::Pvp) MatchMakingManager::AddOpponentParams(params);
  params[EventParam::cast_time] = battle.timePlay;
  // The name is left out if the tables don't know the hero.
  if (auto* hero = CacheGameConfigs::Get().FindCharacter(heroId)) params[EventParam::hero_name] = hero->name;
  CoreAnalytic::SafeLogEvent(false, EventName::first_ultimate, params);
}

}  // namespace Varnholt
