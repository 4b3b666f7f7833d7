/*
 * Stops the battle while a fallen squad is offered another chance, and ends in defeat, in a
 * revival for gems or in one for a video. OnEnable pauses the game, fixes the price and starts the
 * countdown; buying and a watched video meet in Revive, while the close button and the end of the
 * countdown meet in OnClose. Both ways hide the node, and OnDisable then lifts the pause. While
 * videoPatience is above zero a video is awaited: the countdown stands, the buttons are blocked
 * and closing is refused.
 */
#include "game/battle/results/popup_revive.h"

#include "engine/animation/animator.h"
#include "engine/data/numbers.h"
#include "engine/files/preferences.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/results/battle_settlement.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/ads/ads_manager.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/string_extensions.h"
#include "game/core/time/game_helper.h"
#include "game/core/time/player_day.h"
#include "game/core/widgets/counters/price_text.h"
#include "game/data/tables/level_configs.h"
#include "game/economy/currency_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/monster_skill_manager.h"
#include "game/pve/defence/defender_mode_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_mode_manager.h"
#include "game/pve/stages/pieces/campaign_land.h"

namespace Varnholt {

using Qov::QovApp;
using Qov::RemoteConfigSDK;

constexpr int ShowId = AnimationId("Show");
constexpr float deafTime = 0.4f;        // seconds
constexpr float longestVideoWait = 15;  // seconds with the game in front: an answer may get lost

void PopupRevive::OnStart() {
  btnClose->clicked.Add(this, &PopupRevive::OnClose);
  btnBuy->clicked.Add(this, &PopupRevive::OnBuy);
  btnAds->clicked.Add(this, &PopupRevive::OnWatchAds);
}

void PopupRevive::OnEnable() {
  PopupUI::OnEnable();
  // Clears a wait left from an earlier opening. It has to come before OpenToFingers, because it
  // lowers the blocker which that routine raises.
  SetAskingForVideo(false);
  StartRoutine(OpenToFingers());
  GameHelper::PauseGlobal(*this);
  // Read once and kept, so that OnBuy charges what the label shows even if the remote value
  // changes meanwhile.
  price = RemoteConfigSDK::Values().amountGemToRevive;
  PriceText::Show(*txtAmount, CurrencyType::Gem, price);
  CoreAnalytic::SafeLogEvent(false, EventName::revive_popup_appear);
  StartRoutine(IECountdown());
}

/// Whoever was still steering neither pays nor gives up by accident.
Routine PopupRevive::OpenToFingers() {
  blockRay->SetActive(true);
  co_await RealSeconds(deafTime);
  // Stays up if a video is being awaited by then.
  blockRay->SetActive(IsAskingForVideo());
}

void PopupRevive::OnFrame() {
  // A battle decided in some other way needs no answer, so this hides the popup without calling
  // GameOver.
  if (BattleController::IsDecided()) return Hide();
  // When the patience runs out, the buttons and the countdown come back. A late answer still
  // revives if the offer stands by then.
  if (IsAskingForVideo() && (videoPatience -= Time::FrameUnscaled()) <= 0) SetAskingForVideo(false);
}

// Hide only switches the node off; the pause ends here, and so it does too when something else
// disables the popup.
void PopupRevive::OnDisable() { GameHelper::ResumeGlobal(*this); }

// Starting from 3, it shows 3, 2 and 1, and closes a second after the 1. At zero or less it closes
// at once.
Routine PopupRevive::IECountdown() {
  for (_curTime = RemoteConfigSDK::Values().timeInSecondsToRevive; _curTime >= 1;) {
    txtCountdown->SetText(std::to_string(_curTime--));
    textAnimator->SetTrigger(ShowId);
    if (SoundManager::instance) SoundManager::instance->PlaySingleSound("Revive_Heartbeat.ogg");
    // Adds up unscaled frame time, so that a second can stand still halfway through a video or a
    // message box and go on from there.
    for (float waited = 0; waited < 1; waited += IsResting() ? 0 : Time::FrameUnscaled()) co_await NextFrame();
  }
  // A second is only completed by a frame that did not rest, so a pending video can't make OnClose
  // refuse here.
  OnClose();
}

bool PopupRevive::IsResting() const {
  const auto& box = NotificationController::instance;
  return IsAskingForVideo() || (box && box->IsShowing());
}

// Guards both ways to revive: once the popup is hidden or the battle has left WAIT_REVIVAL, a
// further tap charges nothing and a late video revives nobody.
bool PopupRevive::IsOffered() const {
  return node->IsActive() && !IsAskingForVideo() &&
         BattleController::instance->battleState == BattleState::WAIT_REVIVAL;
}

// ---- the answers

void PopupRevive::OnClose() {
  if (!node->IsActive() || IsAskingForVideo()) return;
  // Hidden first, so that a second call stops at the check above and GameOver isn't called again
  // from here.
  Hide();
  BattleController::instance->GameOver();
}

void PopupRevive::OnBuy() {
  if (!IsOffered()) return;
  LogConfirm("gem");
  const GameResource gems{ItemCategory::Currency, int(CurrencyType::Gem), price};
  // A refusal leaves the popup open and the countdown running, so the video can still be chosen.
  if (!CurrencyManager::Instance()->RemoveListCurrency({gems}, "battle_scene", "revive_heroes")) {
    if (SoundManager::instance) SoundManager::instance->PlayUpgradeFail();
    return;
  }
  QovApp::Instance().SyncChangedData();
  Revive();
}

void PopupRevive::OnWatchAds() {
  if (!IsOffered()) return;
  // Set before the video is requested: if the answer came within that call, setting it afterwards
  // would leave the popup waiting.
  SetAskingForVideo(true);
  LogConfirm("reward_ads");
  AdsManager::Instance()->ShowRewardAds(VideoReward::Revive, {this, &PopupRevive::OnVideoEnd}, "defeat_revive");
}

void PopupRevive::OnVideoEnd(bool isWatched) {
  // Must be cleared first, since IsOffered is false as long as a video is awaited.
  SetAskingForVideo(false);
  if (!isWatched || !IsOffered()) return;
  // The day is noted only when the video has been watched and does revive the squad.
  Preferences::SetInt("dayClaimAdsRevive", PlayerDay::Today());
  Revive();
}

void PopupRevive::SetAskingForVideo(bool on) {
  videoPatience = on ? longestVideoWait : 0;
  blockRay->SetActive(on);
  btnBuy->SetInteractable(!on);
  btnAds->SetInteractable(!on);
}

void PopupRevive::LogConfirm(const char* reviveType) const {
  // The countdown lowers _curTime right after showing it, so a tap while the label says 5 is
  // logged as 4.
  CoreAnalytic::Parameters params{{EventParam::revive_type, reviveType}, {EventParam::confirm_time, _curTime}};
  AddChapterStageParams(params);
  CoreAnalytic::SafeLogEvent(false, EventName::bc_revive_confirm, params);
}

// Without a profile, or in a mode not listed here, the parameters stay as they were.
void PopupRevive::AddChapterStageParams(CoreAnalytic::Parameters& params) {
  const VnUserProfile* profile = QovApp::Instance().profile.get();
  if (!profile) return;
  auto add = [&](int chapter, int stage) {
    params[EventParam::chapter] = chapter;
    params[EventParam::stage] = stage;
  };
  const int roundsPerGame = RemoteConfigSDK::Values().maxDefenderRoundPerGame;
  switch (BattleController::instance->battleMode) {
    case BattleMode::Campaign:
      return add(profile->currentRpgLevel + 1, profile->currentRpgRound + 1);
    case BattleMode::Defender:
      // With 10 rounds per game, round 25 gives 25 / 10 + 1 = chapter 3. Zero rounds per game
      // gives chapter 1 instead of a division by zero.
      return add((roundsPerGame == 0 ? 0 : profile->ClampDefenderRound() / roundsPerGame) + 1,
                 DefenderModeManager::Instance()->state->currentStep - 1);
    case BattleMode::Tower:
      return add(profile->currentTowerBossLevel, 1);
    case BattleMode::FarmResources:
      return add(FarmModeManager::Instance()->Level(), 1);
    default:
      return;
  }
}

// ---- getting up

void PopupRevive::Hide() {
  node->SetActive(false);
  if (BattleUIManager::instance) BattleUIManager::instance->TogglePauseButton(true);
}

/// On a map to explore, only those of the lands that the squad has been to.
static void SetMonstersOnSquad() {
  const bool isExploring = BattleController::IsStage(CampaignMapType::Explorer);
  for (CampaignLand* land : FindAll<CampaignLand>())
    if (isExploring && land->IsActiveRpg()) land->RaiseToAllTower();
  if (!EnemySpawner::instance) return;
  for (Node* child : EnemySpawner::instance->spawnRoot->Children()) {
    auto* monster = child->Get<BaseMonster>();
    // Inactive and dead monsters stay under the spawn root, and must not be set on the squad.
    if (!monster || !child->IsActive() || monster->IsDead()) continue;
    if (!isExploring) monster->ForceFollowCharacter();
    if (monster->GetMonsterType() == MonsterType::Boss && monster->monsterSkillManager)
      monster->monsterSkillManager->OnRevival();
  }
}

void PopupRevive::FightOn() {
  if (BattleSettlement::IsForSomebody()) PVEDataManager::Instance()->SetFallen(false);
  Hide();
  if (BattleUIManager::instance) BattleUIManager::instance->ToggleJoystick(true);
  BattleController::instance->ChangeGameState(BattleState::PLAYING);
  if (CharacterGroupController::instance) CharacterGroupController::instance->ToggleJoystick(true);
}

void PopupRevive::Revive() {
  const Heroes& heroes = BattleController::ListHeroesAll();
  // The share depends on the length of the whole list, empty entries included.
  const float share = HealthShare(RemoteConfigSDK::Values().percentHealthRevivalByHeroCount, int(heroes.size()));
  BattleController::instance->hasRevived = true;
  if (BattleSettlement::IsForSomebody()) PVEDataManager::Instance()->GetUp(share);
  // The battle is back in PLAYING, with the popup hidden, before the heroes are revived.
  FightOn();
  for (const Ref<BaseHeroController>& hero : heroes)
    if (hero) hero->Revival(share);
  SetMonstersOnSquad();
  BattleController::instance->ApplyRelicEffectToRisen();
}

float PopupRevive::HealthShare(std::string_view shares, int numHeroes) {
  // For the entries 1, 0.5 and 0.3, a squad of two reads index 1 and gets 0.5. An entry that is no
  // number, or not above zero, means full health.
  const float share = TextToNumber<float>(StringExtensions::EntryOfList(shares, numHeroes - 1)).value_or(0);
  return share > 0 ? share : 1;
}

}  // namespace Varnholt
