/// The whole game in the second stage of a short chapter, about to be won or lost.
#pragma once
#include <doctest/doctest.h>

#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/pve/campaign_data.h"
#include "game/pve/pve_data_manager.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

struct EndedBattle {
  static GameResource Some(CurrencyType type, int amount) { return {ItemCategory::Currency, int(type), amount}; }
  static GameResource Coins(int amount) { return Some(CurrencyType::Coin, amount); }
  static VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }
  static int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }

  /// Its first stage was won in an earlier run. Each list of rewards has a digit of its own in the sum of coins.
  explicit EndedBattle(const std::string& options = "--player regular --size 108x192") : game(options) {
    game.Do("frame-rate 10\nwait Heroes 60\npass 1");
    chapter = Profile().currentRpgLevel;
    Stages() = {Stages()[0], Stages()[0]};
    Stages()[0].winRewards = {Coins(1)}, Stages()[0].firstWinRewards = {Coins(10)};
    Stages()[1].winRewards = {Coins(100)}, Stages()[1].firstWinRewards = {Coins(1000)};
    Stages()[1].loseRewards = {Coins(10'000)};
    Stages()[1].isLastRound = true;
    Profile().UpdateMaxPlayerRound(chapter, 0);
    Profile().UpdateCurrentRpg(chapter, 1);
    Qov::QovApp::Instance().SyncChangedData();
    TransitionFX::Instance()->StartFade([] { SceneLoaderHelper::LoadBattleScene(BattleMode::Campaign, 0, nullptr); });
    game.Do("await fight 90");
    coinsBefore = Held(CurrencyType::Coin), gearBefore = Profile().gears.size();
  }

  std::vector<DataRound>& Stages() {
    return ServiceContainer::instance->campaignData->levelData[chapter].levelData.listRound;
  }
  /// As the gate of the first stage does: without it the home screen finds no run to go on with.
  static void KeepRun() { PVEDataManager::Instance()->SaveData(0, 0, 0, 0, {}, {}, {}, {}); }
  void PromiseGear() { Stages()[1].firstWinRewards.push_back({ItemCategory::Gear, Profile().gears[0].gearId, 1}); }
  int CoinsGained() const { return Held(CurrencyType::Coin) - coinsBefore; }
  size_t GearGained() const { return Profile().gears.size() - gearBefore; }

  /// Until the panel has opened.
  void Win() {
    BattleController::instance->RaiseVictoryEvent();
    game.Do("fight until Victory! 30");
  }
  void Lose() {
    BattleController::instance->GameOver();
    game.Do("wait Defeat 10");
  }
  /// Until the squad is offered to get up.
  void Fall() {
    for (const Ref<BaseHeroController>& hero : BattleController::Squad(BattleController::ListHeroesAll())) hero->Dead();
    game.Do("wait Give up 10\npass 0.4");
  }
  void Reopen() { game.Do("open\nframe-rate 10\nwait Heroes 60\naudit"); }
  void GoHome() { game.Do("fight until Home 30\npass 0.4\ntap Home\nwait Heroes 20"); }

  Testbed game;
  int chapter = 0, coinsBefore = 0;
  size_t gearBefore = 0;
};

}  // namespace Varnholt
