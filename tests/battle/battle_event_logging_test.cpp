/*
 * Checks what is reported to analytics when battles and chapters start, fail, end or are tried
 * again. A case fills the profile and the managers that the reports draw on, calls a method of
 * BattleEventLogging, and reads the newest matching event back through `Last`. The Reported
 * fixture ties this together: it adds the cloud and analytics managers to a TestSquad and shares
 * one profile with the app.
 */
#include "game/battle/battle_event_logging.h"

#include "engine/services/analytics.h"
#include "game/backend/qov_app.h"
#include "game/buildings/base_building.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/pve/defence/defender_mode_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_mode_manager.h"
#include "game/startup/cloud_manager.h"
#include "tests/heroes/test_squad.h"

using namespace Varnholt;

namespace {

// The base is built before these members, so `battle` is there when `reports` is taken from it.
// The chained assignment gives the test and QovApp the same profile object, so a later change to
// `profile` is what the reports see.
struct Reported : TestSquad {
  std::shared_ptr<VnUserProfile> profile = Qov::QovApp::Instance().profile = std::make_shared<VnUserProfile>();
  Ref<BattleEventLogging> reports = battle->battleEventLogging;

  Reported() {
    managers->Add<CloudManager>()->InitCloud();
    managers->Add<CoreAnalytic>();
    Pass(2);
  }

  /// Of the last such event; "-" where it says nothing of it.
  static std::string Last(const std::string& event, const std::string& parameter) {
    // Searches from the newest event back and stops at the first one with that name, even if it
    // lacks the parameter, so an older event can't answer for it. Numbers are cut to whole ones,
    // so 3.9 would read "3"; "none" means that there was no such event.
    const auto& events = Analytics::Get().Events();
    for (auto entry = events.rbegin(); entry != events.rend(); ++entry) {
      if (entry->event != event) continue;
      for (const auto& [name, value] : entry->parameters)
        if (name == parameter)
          return std::visit(
              [](const auto& one) {
                if constexpr (std::is_same_v<std::decay_t<decltype(one)>, std::string>)
                  return one;
                else
                  return std::to_string(int(one));
              },
              value);
      return "-";
    }
    return "none";
  }
};

}  // namespace

TEST_CASE_FIXTURE(Reported, "reports tell where a battle is fought, in every mode") {
  // The campaign counts from 0 in the profile and from 1 in the reports: level 2 and round 3
  // become chapter 3 and stage 4. The tower's level 7 is chapter 7 when a battle starts but 8 in
  // the chapter events, and the farm's level 4 stays 4.
  profile->currentRpgLevel = 2, profile->currentRpgRound = 3;
  profile->defenderRound = 12, profile->currentTowerBossLevel = 7;
  CacheGameConfigs::Get().currentFarmCoinLevel = 4;
  managers->Add<FarmModeManager>();
  DefenderModeManager& defence = *managers->Add<DefenderModeManager>();
  defence.state = managers->Add<DefenderGameState>();
  defence.state->currentStep = 3;
  struct Case {
    BattleMode mode;
    std::string name, chapter, stage, chapterBegun, chapterType;
  };
  // A raid has no chapters: its events are still sent, but without the parameter, hence the "-".
  // One fixture serves all modes, which works because `Last` reads the newest event.
  for (const Case& one : {Case{BattleMode::Campaign, "PVE", "3", "4", "3", "PVE"},
                          {BattleMode::Pvp, "PVP", "-", "-", "-", "PVP"},
                          {BattleMode::Defender, "Defense", "3", "2", "3", "crystal_defense"},
                          {BattleMode::Tower, "lonely_tower", "7", "1", "8", "lonely_tower"},
                          {BattleMode::FarmResources, "gold_rush", "4", "1", "4", "gold_rush"}}) {
    CAPTURE(one.name);
    battle->battleMode = one.mode;
    reports->LogBattleStartEvent();
    CHECK(Last("start_battle", "game_mode") == one.name);
    CHECK(Last("start_battle", "chapter") == one.chapter);
    CHECK(Last("start_battle", "stage") == one.stage);
    reports->LogChapterStartEvent();
    CHECK(Last("chapter_start", "chapter") == one.chapterBegun);
    CHECK(Last("chapter_start", "chapter_type") == one.chapterType);
    reports->LogChapterFailEvent();
    CHECK(Last("chapter_fail", "chapter") == one.chapterBegun);
  }
}

TEST_CASE_FIXTURE(Reported, "the end of a defence tells how much is left of its towers") {
  Enter({1});
  battle->battleMode = BattleMode::Defender;
  DefenderModeManager& defence = *managers->Add<DefenderModeManager>();
  defence.state = managers->Add<DefenderGameState>();
  // Without towers there is no health to divide by, and the report must still be a plain "0%".
  reports->LogEventBattleOnEndGame(true);
  CHECK(Last("end_battle", "tower_defense_hp_left") == "0%");
  // The greatest health has to be summed by hand, because the towers are put into the list
  // directly. It comes to 8000; after the blow of 2500 the towers have 2500 and 3000 left, and
  // 5500 of 8000 is 68.75%.
  for (float health : {5000, 3000}) {
    const Ref<BaseBuilding> tower = NewNode("Tower")->Add<BaseBuilding>();
    tower->ApplyBuildingStats({.health = int(health), .canBeDamaged = true});
    defence.state->listTowers.push_back(tower);
    defence.state->_maxHp += health;
  }
  defence.state->listTowers[0]->CheckTakeDamage(2500, true, false, nullptr);
  reports->LogEventBattleOnEndGame(true);
  CHECK(Last("end_battle", "tower_defense_hp_left") == "68.75%");
}

TEST_CASE_FIXTURE(Reported, "the end of a battle tells of each hero by its place in the team, also of a borrowed one") {
  Enter({1, 0, 3});
  // The new id isn't among those the squad entered with. That hero is reported under place 0,
  // while the first one keeps place 1.
  Member(1).id = 4;
  reports->LogEventBattleOnEndGame(true);
  CHECK(Last("end_battle", "hero_1_name") == "Hero 1");
  CHECK(Last("end_battle", "hero_0_name") == "Hero 4");
}

TEST_CASE_FIXTURE(Reported, "only the battle after a defeat is reported as its retry") {
  // A reference into the manager, so each assignment below changes what the next report finds
  // there.
  std::string& lost = managers->Add<PVEDataManager>()->CacheChapterId;
  PlayerPrefsData::SetFirstTimePlayingChapter(false);
  const auto retry = [&] {
    reports->LogChapterRetryRematchEvent();
    return Last("chapter_retry", "retry_location") + " " + Last("chapter_retry", "chapter_id");
  };
  lost = "defeat 1";
  CHECK(retry() == "defeat_scene_retry defeat 1");
  // Level 1 is now reached while level 0 is played, which makes this a rematch. It must still use
  // up "defeat 2": once the levels agree again, the last report names no chapter and no defeat
  // scene.
  profile->rpgLevel = 1, lost = "defeat 2";
  retry();  // of an older chapter: a rematch
  profile->currentRpgLevel = 1;
  CHECK(retry() == "pve_scene_retry -");
}
