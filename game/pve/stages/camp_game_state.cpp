/*
 * Runs the rest between two fights. SetSpawnPos seats the living heroes and opens the curtain,
 * after which BeginRest starts their poses and offers the button to go on. A press leads to
 * OnReceiveHeroSharp, which grants a shard, and the callback of the reward to OnPassRound, which
 * ends the battle after the last round or else goes on through Leave. The squad controller is off
 * from SetSpawnPos until the fade in Leave.
 */
#include "game/pve/stages/camp_game_state.h"

#include "engine/random/random.h"
#include "engine/ui/controls/control.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_event_logging.h"
#include "game/battle/battle_start_vfx_manager.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/combat/character/character_visual.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/gear/gear_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/reward_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/home/tutorial/tutorial_canvas.h"
#include "game/pve/drop_tables.h"
#include "game/pve/pve_data_manager.h"
#include "game/roguelike/roguelike_system.h"

namespace Varnholt {

constexpr float campLeaveDelay = 1.5f;  // seconds after the gift
constexpr Vec2 campHandOffset{94.7f, 0};

Task<> CampGameState::InitState() {
  co_await PVEGameState::InitState();
  CancelWhenGone();
  // The seats are checked here because SetSpawnPos divides by their number.
  if (!campfire || heroPoints.empty()) throw std::runtime_error("the camp " + node->name + " lacks fire or seats");
  BattleProgressUI::Current()->Show();
  BattleProgressUI::Current()->ToggleTopUIs(false, false, false);
  BattleUIManager::instance->HideExpBarOnBossRaid();
  BattleUIManager::instance->ToggleJoystick(false);
}

Task<> CampGameState::SetSpawnPos() {
  const Ref<CharacterGroupController> squad = CharacterGroupController::instance;
  squad->SetEnabled(false);
  squad->ForceSetCamFollowTarget(campfire->Position());
  co_await WaitForSquad();
  squad->HideScan();
  for (size_t i = 0; i < squad->ListHeroesAll().size(); ++i) {
    BaseHeroController& hero = *squad->ListHeroesAll()[i];
    if (hero.IsDead()) continue;
    // Seats are reused when there are too few: with 4 of them, the hero at index 4 gets seat 0
    // again. A dead hero still uses up an index, so the seat there stays free.
    const Node& seat = *heroPoints[i % heroPoints.size()];
    hero.isControlByJoyStick = false;
    hero.Idle();
    hero.node->SetPlace(seat.Position(), seat.Rotation());
  }
  OpenCurtain([this] { BeginRest(); });
}

void CampGameState::BeginRest() {
  // The curtain calls this later, and a battle that has been decided by then must not be set back
  // to playing.
  if (BattleController::IsDecided()) return;
  BattleController::instance->ChangeToPlaying();
  if (BattleStartVFXManager::instance) BattleStartVFXManager::instance->PlayVfx(CampaignMapType::Camp);
  for (const auto& hero : CharacterGroupController::instance->GetAllHeroAlive()) StartRoutine(IEStay(hero));

  Button& button = *BattleProgressUI::Current()->btnContinue;
  button.node->SetActive(true);
  button.clicked.Add(this, &CampGameState::OnReceiveHeroSharp);
  if (!PlayerPrefsData::GetShowHandCampMap()) return;
  // Marked as shown before the hand appears, so the hint comes once even if the player leaves
  // without pressing.
  PlayerPrefsData::SetDoneShowHandCampMap();
  TutorialCanvas::ShowHand(button, campHandOffset, nullptr, {.toggleBG = false});
}

Routine CampGameState::IEStay(Ref<BaseHeroController> hero) {
  // Ends when the hero is gone; otherwise it goes on until OnPassRound stops all routines.
  while (hero) {
    hero->characterVisual->PlayIdleShop();
    co_await Seconds(engineRandom.Float(MIN_TIME_STAY, MAX_TIME_STAY));
  }
}

void CampGameState::OnReceiveHeroSharp() {
  Button& button = *BattleProgressUI::Current()->btnContinue;
  // Unsubscribed before anything is granted, so a second press cannot bring a second shard.
  button.clicked.RemoveAll(this);
  button.node->SetActive(false);

  const BattleController::Squad& heroes = BattleController::ListHeroesAll();
  DropRateItem shard;
  const int hero = heroes[size_t(engineRandom.Below(int(heroes.size())))]->id;
  shard.item = {.id = FragmentIdGenerator::GetFragmentId(hero), .amount = 1};
  // With equal minimum and maximum the amount is fixed at 1, the same as in the item that the
  // reward shows.
  shard.rate = shard.minAmount = shard.maxAmount = 1;
  shard.rarity = GameRarity::Legendary;
  RoguelikeSystem::instance->listItemCollectInMap.push_back(shard);
  RewardManager::Instance()->ShowListReward({shard.item}, false, {this, &CampGameState::OnPassRound});
}

void CampGameState::OnPassRound() {
  StopAllRoutines();
  if (PVEDataManager::GetCurrentRPGRound().isLastRound) {
    BattleController::instance->isNewEndGame = false;  // until here: what still dies of the stage before ends nothing
    return BattleController::instance->CallEndGame();
  }
  BattleProgressUI::Current()->ShowNextStageUI();
  BattleController::instance->battleEventLogging->LogEventBattleOnEndGame(true);
  After("Leave", campLeaveDelay);
}

void CampGameState::Leave() {
  // The battle may have been decided during the delay, and then no further round may begin.
  if (BattleController::IsDecided()) return;
  TransitionFX::Instance()->StartFade({this, [] {
                                         CharacterGroupController::instance->SetEnabled(true);
                                         BattleController::instance->CheckAndNextRound();
                                       }});
}

}  // namespace Varnholt
