/*
 * Tests of what follows the end of a battle: rewards, progress, stamina and gems, and the way home
 * or into another try. EndedBattle brings the game into a battle, and the tests then win, lose or
 * fall, while they let the backend dawdle or stay away or kill the game at a chosen moment.
 * Afterwards they compare coins, gear and profile with the state before. What they ask for again
 * and again is that a result counts in full and once, or not at all.
 */
#include "engine/graphics/camera.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/graphic.h"
#include "game/battle/hud/replay_button.h"
#include "game/battle/results/lose_function.h"
#include "game/battle/results/popup_revive.h"
#include "game/battle/results/win_panel.h"
#include "game/combat/pools/enemy_spawner.h"
#include "game/core/popups/notification_controller.h"
#include "game/economy/stamina_manager.h"
#include "game/home/story/dialog_manager.h"
#include "game/monsters/base_monster.h"
#include "game/pve/stages/pve_boss_fight_manager.h"
#include "game/startup/authentication_manager.h"
#include "server/backend.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/kill.h"
#include "tests/sessions/ended_battle.h"

using namespace Varnholt;

TEST_CASE("a victory pays every stage and what was picked up, names the MVP, and leads home a chapter further") {
  EndedBattle battle("--player veteran --size 108x192");
  const BattleController::Squad squad = BattleController::ListHeroesNoNPC();
  REQUIRE(squad.size() == 3);
  // Damage dealt before this would blur the figures set next. Heroes 1 and 2 tie at 500,000, and
  // the MVP has to be the first of them.
  PVEDataManager::Instance()->ResetDataStats();
  for (auto [hero, damage] : {std::pair(0, 200), {1, 500'000}, {2, 500'000}})
    PVEDataManager::AddDmgDealt(squad[hero]->id, damage);
  // Adds to the 1,001 coins that the stages pay, which makes the 201,001 below, shown on the panel
  // as 201k.
  RoguelikeSystem::instance->goldCollected = 200'000;
  // The backend keeps a copy of the lambda and is destroyed after this local, so the count is
  // shared; it is atomic because it may be raised on another thread.
  const auto submitted = std::make_shared<std::atomic<int>>();
  battle.game.Backend().SetTamperer([submitted](const Server::Request& request, Server::Reply& reply) {
    if (request.path.ends_with("pve/submit") && reply.status == 200) ++*submitted;
  });

  battle.Win();
  CHECK(MainCamera());  // the battle shows through until the panel lies over it
  CHECK(battle.CoinsGained() == 201'001);
  battle.game.Do("not Home\nsee Chapter 14 Completed!\nwait MVP 2\npass 2\nsee 201k\nsee 500000");
  CHECK(Find<WinPanel>()->GetMvpId() == squad[1]->id);
  CHECK(!MainCamera());
  // Enabling the panel a second time must not pay or submit again: the coins stay at 201,001 and
  // the submissions at 1.
  Find<WinPanel>()->OnEnable();
  battle.GoHome();
  battle.game.Do("see Chapter 15\naudit");
  CHECK(battle.CoinsGained() == 201'001);
  CHECK(battle.Profile().currentRpgRound == 0);
  CHECK(PVEDataManager::HasReceivedFirstWinRewards(battle.chapter, 1));
  CHECK(*submitted == 1);
}

TEST_CASE("a game that dies on its victory has won the chapter and been paid once, or neither") {
  using enum KillMoment;
  constexpr int framesToStory = 25;
  // The number says which save or upload is meant, or after how many frames the game dies. Frame
  // 35 lies beyond the 25 it takes to reach the story, so one case surely dies after the story has
  // begun.
  std::vector<std::pair<KillMoment, int>> moments = {
      {InSave, 1}, {InUpload, 1}, {InUpload, 3}, {AfterFrame, framesToStory + 10}};
  // A short run adds nothing here. A long one adds the first six of each kind, and frames 4, 8,
  // 12, 16, 20 and 25.
  for (int number = 1; number <= FewOrMany(0, 6); ++number) {
    for (KillMoment moment : {InSave, AfterSave, BeforeUpload, InUpload}) moments.emplace_back(moment, number);
    moments.emplace_back(AfterFrame, framesToStory * number / 6);
  }
  Set<bool> outcomes;
  for (const auto& [moment, number] : moments) {
    INFO("moment ", int(moment), ", number ", number);
    EndedBattle battle;
    battle.PromiseGear();
    // The run is kept at round 1, so a victory that was lost can be told from one that counted,
    // which sets the round to 0.
    battle.KeepRun();
    battle.game.Do("audit");
    bool hasStoryBegun = false;
    auto play = [&] {
      BattleController::instance->RaiseVictoryEvent();
      battle.game.Do("wait Skip 10");
      // Stays false if the game dies while the script still waits for the story's Skip.
      hasStoryBegun = true;
      battle.game.Do("pass 2\ntap Skip");
      battle.GoHome();
      battle.game.Do("pass 5");
    };
    // When the chosen moment doesn't come during play, the game is killed at the end, so what is
    // checked is in each case the state after a restart.
    if (!KillAt(battle.game, moment, number, play)) Kill(battle.game);
    battle.Reopen();
    const bool isWon = battle.Profile().rpgLevel == battle.chapter + 1;
    if (number > framesToStory) CHECK(hasStoryBegun);
    // Once the player has seen the story begin, the victory may no longer be lost.
    if (hasStoryBegun) CHECK(isWon);
    outcomes.Add(isWon);
    // The level decides which outcome it was, and coins, gear, first rewards and round all have to
    // agree with it. A mixture, such as coins without the chapter, fails.
    CHECK(battle.CoinsGained() == (isWon ? 1001 : 0));
    CHECK(battle.GearGained() == (isWon ? 1 : 0));
    CHECK(PVEDataManager::HasReceivedFirstWinRewards(battle.chapter, 1) == isWon);
    CHECK(battle.Profile().currentRpgRound == (isWon ? 0 : 1));
  }
  // Both outcomes must have come up, or the moments all lay on one side of the decisive save and
  // the test has shown little.
  CHECK(outcomes.Size() == 2);
}

TEST_CASE("a victory counts while its gear is being made, which comes sooner or later") {
  EndedBattle battle;
  battle.PromiseGear();
  SUBCASE("the backend is late") {
    battle.game.Do("mood backend dawdles");
    battle.Win();
    // The victory is won but its gear still on the way, which is what the late backend is for.
    CHECK(battle.GearGained() == 0);
    battle.game.Do("mood backend works");
  }
  SUBCASE("it is away") {
    battle.game.Do("mood backend away");
    BattleController::instance->RaiseVictoryEvent();
    // Trying again while the backend is still away has to bring the same question back.
    battle.game.Do("fight until Go on 90\npass 1\ntap Try again\npass 1\nwait Go on 60\npass 1");
    // Another box takes the place of the question. When it is closed the question has to return,
    // or the player would be stuck.
    NotificationController::instance->Initialize().SetText("Something else").WithYesButton("Fine", nullptr).Show();
    battle.game.Do("pass 1\ntap Fine\nwait Go on 5\npass 1");
    // The coins don't wait for the gear: they are paid while the question is still open.
    CHECK(battle.CoinsGained() == 1001);
    // doctest runs the whole test anew for each innermost subcase, so both of these begin with a
    // fresh battle.
    SUBCASE("and comes back") { battle.game.Do("mood backend works\ntap Try again"); }
    SUBCASE("until the player is at home") {
      battle.game.Do("tap Go on\npass 2");
      CHECK(battle.GearGained() == 0);
      battle.game.Do("mood backend works");
    }
  }
  // All three paths meet here, and each must end with one piece of gear, whether it came in battle
  // or at home.
  battle.GoHome();
  battle.game.Do("pass 2\naudit");
  CHECK(battle.CoinsGained() == 1001);
  CHECK(battle.GearGained() == 1);
  CHECK(battle.Profile().rpgLevel == battle.chapter + 1);
}

TEST_CASE("a player who is signed out after a victory has it, and gives nothing of it to anybody else") {
  EndedBattle battle;
  battle.KeepRun();
  battle.PromiseGear();
  battle.game.Do("mood backend away");
  BattleController::instance->RaiseVictoryEvent();
  SUBCASE("the question about its gear waits for the box that says so") {
    // The box for the forced exit comes while the gear is still awaited. It has to stay on top for
    // the 60 seconds, even when the backend is back, until OK is tapped.
    battle.game.Do("push force-quit Bye\npass 60\nmood backend works\nsee Bye\ntap OK");
    battle.game.Do("wait Heroes 60\npass 3\naudit");
    CHECK(battle.CoinsGained() == 1001);
    CHECK(battle.GearGained() == 1);
    CHECK(battle.Profile().rpgLevel == battle.chapter + 1);
  }
  SUBCASE("the next scene takes its time") {
    battle.game.Do("pass 3");
    // Signs out directly, without the box, while the victory's gear is still owed.
    AuthenticationManager::Instance()->OnUserSignOut();
    DialogManager::Instance()->CloseDialog();  // the story has held it up
    battle.game.Do("mood backend works\npass 3");
    // Level 0 and fewer gears than before show a profile that isn't the winner's, and nothing of
    // the victory may have slipped into it once the backend answers.
    CHECK(battle.Profile().rpgLevel == 0);
    CHECK(battle.Profile().gears.size() < battle.gearBefore);
  }
}

TEST_CASE("a victory without a backend is paid at once, and arrives later") {
  EndedBattle battle;
  battle.game.Do("mood backend away");
  battle.Win();
  // The game is closed before the backend is back, so the victory has to be kept on the device and
  // sent after the next start.
  battle.game.Do("wait Home 2\nclose\nmood backend works");
  battle.Reopen();
  CHECK(battle.CoinsGained() == 1001);
  CHECK(battle.Profile().rpgLevel == battle.chapter + 1);
}

TEST_CASE(
    "a defeat pays the stages behind it, and another try costs stamina once: that chapter anew, or the one before") {
  EndedBattle battle;
  PVEDataManager::Instance()->SaveData(5, 0, 0, 3, {}, {}, {}, {});
  battle.Lose();
  CHECK(battle.CoinsGained() == 10'001);
  CHECK(battle.Profile().currentRpgRound == 0);
  CHECK(PVEDataManager::CurrentData().isNewData);
  CHECK(!PVEDataManager::HasReceivedFirstWinRewards(battle.chapter, 1));

  // Leaves 4 stamina, one short of the price of 5, so Again offers energy and takes nothing.
  StaminaManager::Instance()->MinusStamina(battle.Held(CurrencyType::Stamina) - 4, "", "");
  battle.game.Do("pass 1\ntap Again\nwait Energy 2\npass 1\ntap Exit\npass 1\nwallet Stamina 4");
  // 4 + 10 are 14, and one try leaves 9, although three more calls for a try follow the first tap.
  // The earlier chapter later takes another 5 and leaves 4.
  StaminaManager::Instance()->AddStamina(10);
  battle.game.Do("tap Again");
  Find<ReplayButton>()->Get<Button>()->Click();
  Find<LoseFunction>()->Replay();
  Find<LoseFunction>()->LeveUpHeroes();
  battle.game.Do("await fight 90\nwallet Stamina 9\naudit");

  battle.Lose();
  battle.game.Do("pass 1\ntap Earlier\nawait fight 90\nwallet Stamina 4\naudit");
  // Going back moves the chapter being played, not the highest one reached.
  CHECK(battle.Profile().currentRpgLevel == battle.chapter - 1);
  CHECK(battle.Profile().rpgLevel == battle.chapter);

  battle.Lose();
  battle.game.Do("pass 1\ntap Power up\nwait Heroes 20\npass 3\nsee Lunar\naudit");
}

TEST_CASE("a game that dies on its defeat has been paid once and begins the chapter anew, or neither") {
  using enum KillMoment;
  std::vector<std::pair<KillMoment, int>> moments = {{InSave, 1}, {InUpload, 1}, {AfterFrame, 30}};
  for (int number = 1; number <= FewOrMany(0, 5); ++number)
    for (KillMoment moment : {InSave, AfterSave, BeforeUpload, InUpload}) moments.emplace_back(moment, number);
  Set<bool> outcomes;
  for (const auto& [moment, number] : moments) {
    INFO("moment ", int(moment), ", number ", number);
    EndedBattle battle;
    battle.KeepRun();
    battle.game.Do("audit");
    // As with the victory, a moment that never comes is made up for by a kill at the end.
    if (!KillAt(battle.game, moment, number, [&] { battle.Lose(), battle.game.Do("pass 5"); })) Kill(battle.game);
    battle.Reopen();
    const bool isPaid = battle.CoinsGained() == 10'001;
    outcomes.Add(isPaid);
    // Says that there is no third amount, such as a part of the reward. The inner brackets are
    // needed because doctest can't take apart an expression with || in it.
    CHECK((isPaid || battle.CoinsGained() == 0));
    CHECK(battle.Profile().currentRpgRound == (isPaid ? 0 : 1));
    CHECK(PVEDataManager::CurrentData().isNewData == isPaid);
  }
  CHECK(outcomes.Size() == 2);
}

TEST_CASE("whoever tries again at once loses nothing of the defeat, and pays for one try") {
  EndedBattle battle;
  // Gear among the rewards of a defeat makes them depend on the dawdling backend, so the new try
  // begins while they may still be on their way.
  battle.Stages()[1].loseRewards.push_back({ItemCategory::Gear, battle.Profile().gears[0].gearId, 1});
  battle.game.Do("mood backend dawdles");
  const int stamina = battle.Held(CurrencyType::Stamina);
  battle.Lose();
  // Three calls for a new try in a row, which must lead to one battle and cost 5 stamina, not 15.
  Find<LoseFunction>()->Replay();
  Find<LoseFunction>()->Replay();
  Find<ReplayButton>()->Get<Button>()->Click();
  battle.game.Do("await fight 90\nmood backend works\naudit");
  CHECK(battle.CoinsGained() == 10'001);
  CHECK(battle.GearGained() == 1);
  CHECK(battle.Held(CurrencyType::Stamina) == stamina - 5);
}

TEST_CASE("either result of the first battle ends the tutorial") {
  Testbed game("--size 108x192");
  // A player without a past is led straight into a fight, with no stop at home.
  game.Do("frame-rate 10\nawait fight 90");
  int chapter = 0;
  SUBCASE("won") { BattleController::instance->RaiseVictoryEvent(), chapter = 1; }
  SUBCASE("lost") { BattleController::instance->GameOver(); }
  // The game is killed after the result and opened again. That it then comes to Heroes, and not to
  // the first battle, shows that the end of the tutorial was kept.
  game.Do("fight until Home 30\nkill\nframe-rate 10\nwait Heroes 60\npass 5\naudit");
  CHECK(EndedBattle::Profile().rpgLevel == chapter);
}

TEST_CASE("a boss who falls right after the squad has lost all the same") {
  EndedBattle battle;
  auto spawning = EnemySpawner::instance->SpawnEnemy("monsters/dancing_bone", true);
  REQUIRE(battle.game.RunUntil([&] { return spawning.IsDone(); }, 10));
  BaseMonster* boss = spawning.await_resume()->Get<BaseMonster>();
  // The 100 health is a stand for the tables' figures, since the test ends the boss by hand and
  // not by damage.
  CharacterStasConfig stats{.hp = 100};
  boss->InitOnSpawn(BattleController::ListHeroesAll()[0]->Position() + forward * 9.0f, {1, 0, 0, 0});
  boss->Init(false, 1, nullptr, nullptr, nullptr, true, &stats);
  PVEBossFightManager::Current()->AddBoss(*boss);
  BattleController& controller = *BattleController::instance;
  controller.endGameByClearMonsters = controller.endGameByClearBuildings = false;  // as where bosses come
  SUBCASE("in the campaign, while the squad lies") {
    battle.game.Do("fell-squad");
    // The squad has to be down and waiting to be revived before the boss falls; otherwise this
    // would be an ordinary victory.
    REQUIRE(battle.game.RunUntil([&] { return controller.battleState == BattleState::WAIT_REVIVAL; }, 10));
    battle.game.Do("pass 1");
  }
  SUBCASE("in the tower, in the same frame") {
    controller.battleMode = BattleMode::Tower;
    battle.Profile().UpdateCurrentTower(1, int(PVEDataManager::GetCurrentTowerLevel().levelData.listRound.size()));
    // No frame passes between this and the fall of the boss below, so both ends are pending at the
    // same time.
    battle.game.Do("fell-squad");
  }
  boss->CallEndGame();
  // Waits for whichever comes first, a decision or the offer to revive. The offer would mean that
  // the squad's fall outweighed the boss's.
  REQUIRE(battle.game.RunUntil([] { return BattleController::IsDecided() || Find<PopupRevive>(); }, 10));
  CHECK(!Find<PopupRevive>());
  CHECK(!BattleController::IsGameOver());
}

TEST_CASE("getting up costs its gems once, and none when it doesn't happen") {
  EndedBattle battle;
  battle.Fall();
  auto* offer = Find<PopupRevive>();
  SUBCASE("with too few of them the countdown runs out") {
    battle.game.Do("tap Revive\nwallet Gem 150\npass 3");
    // Makes 450 of the 150 gems. They come after the tap on Revive was refused, and must still be
    // 450 when a late OnBuy arrives after the defeat.
    CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 300, "", "");
    battle.game.Do("wait Defeat 10");
    offer->OnBuy();
    battle.game.Do("wallet Gem 450");
    CHECK(BattleController::IsGameOver());
  }
  SUBCASE("a second tap") {
    CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 300, "", "");
    battle.game.Do("tap Revive");
    // The revival has already been paid for, so neither a second purchase nor closing the offer
    // may count. 150 + 300 - 200 leaves the 250 checked below.
    offer->OnBuy();
    offer->OnClose();
    CHECK(BattleController::IsGamePlaying());
    CHECK(!BattleController::HasHeroDie());
    battle.game.Do("wallet Gem 250\naudit");
  }
  SUBCASE("the countdown waits until the player has read that there is no video") {
    // The box stays open for 20 seconds and Give up is still there afterwards; once it is closed
    // the countdown goes on to the defeat.
    battle.game.Do(
        "mood ads refuses\ntap Watch\nwait Ads Not Available 5\npass 20\ntap OK\npass 1\nsee Give up\nwait Defeat 10");
  }
  SUBCASE("the countdown waits for a video, and one that isn't there leaves the choice") {
    battle.game.Do("mood ads left-early\ntap Watch\npass 0.2");
    // The blocker keeps the offer from being tapped while the video is dealt with. When it has
    // gone the player can choose again.
    REQUIRE(battle.game.RunUntil([&] { return !offer->node->GetInChildren<Blocker>(); }, 60));
    battle.game.Do("mood ads works\npass 2\ntap Watch");
    CHECK(battle.game.RunUntil(BattleController::IsGamePlaying, 60));
    // Getting up for a video leaves the 150 gems untouched.
    battle.game.Do("wallet Gem 150");
  }
}

TEST_CASE("a squad that gets up wakes no guards of lands where it has not been") {
  Testbed game("--player regular --size 108x192");
  game.Do("frame-rate 10\nwait Heroes 60\npass 1\ntap Adventure\nawait fight 90\npass 4");
  game.Do("fell-squad\nwait Give up 10");
  // Called directly, so the test needs neither gems nor a video.
  Find<PopupRevive>()->Revive();
  const std::vector<BaseMonster*> guards = FindAll<BaseMonster>();
  // With no guards on the map the loop below would pass without checking anything.
  REQUIRE(guards.size() > 4);
  for (const BaseMonster* guard : guards) CHECK(!guard->IsInFollowTargetState());
}
