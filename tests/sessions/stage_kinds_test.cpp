/*
 * Plays short runs put together from named trial maps and checks the rule by which each kind of
 * stage opens, rewards and ends. The fixture enters the listed stages in order, moves the squad or
 * ends monsters directly, and measures in game seconds how long the next event takes. Each
 * measurement begins where the one before it stopped, so the order of the waits is part of what is
 * checked. Cases about keeping loot or cards go on to a further stage, or kill the game and enter
 * the same list again.
 */
#include <doctest/doctest.h>

#include "engine/audio/source.h"
#include "engine/input/sight.h"
#include "engine/navigation/navigation.h"
#include "engine/time/clock.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/boss_intro.h"
#include "game/battle/hud/battle_progress_ui.h"
#include "game/buildings/base_building.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/slimes/magma_slime.h"
#include "game/monsters/states/monster_states.h"
#include "game/pve/drop_tables.h"
#include "game/pve/item_drop_in_map.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/stages/bonus_game_state.h"
#include "game/pve/stages/pieces/cage.h"
#include "game/pve/stages/pieces/campaign_gate.h"
#include "game/pve/stages/pieces/dungeon_chest.h"
#include "game/pve/stages/spawning/boss_spawner.h"
#include "game/pve/stages/spawning/spawn_group.h"
#include "game/pve/stages/spawning/spawn_group_manager.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/engine/expected_errors.h"
#include "tests/sessions/trial_run.h"

using namespace Varnholt;

// Approx multiplies its epsilon by scale plus the larger value, so dividing by 1 + seconds leaves
// a margin of about 0.12 at any length: for 4 seconds, 0.024 * 5. At 20 frames a second that is a
// little over two frames.
static doctest::Approx AboutSeconds(double seconds) {
  return doctest::Approx(seconds).scale(1).epsilon(0.12 / (1 + seconds));
}

TEST_CASE_FIXTURE(TrialRun, "the way over a bridge opens when house, guard and wave of its land are gone") {
  Enter("trial_explorer trial_boss_stage");
  const Vec3 start = PVEGameState::Current()->spawnPoint->Position(), beyond(0, 0, 16);
  // Judged by where the path ends: with the bridge closed, its last point stays more than a unit
  // away from the goal.
  auto isOpen = [&] { return glm::distance(FindPath(start, beyond).back(), beyond) < 1; };
  FindNode("FirstHouse")->Get<BaseBuilding>()->Remove(true);
  KillMonsters();
  game.RunFor(2);
  // House and guards are gone, but the wave is still to come, so two seconds later the way has to
  // be closed.
  CHECK(!isOpen());
  MoveSquad({0, 0, 1});
  TimeUntil([] { return Find<SpawnGroup>()->GetTally().come == 3; });
  CHECK(!isOpen());
  KillMonsters();
  // Timed from the death of the wave, the last of the three conditions.
  CHECK(TimeUntil(isOpen) == AboutSeconds(1));
}

TEST_CASE_FIXTURE(TrialRun, "a cage gives its hero once, and stands empty for a squad that has him") {
  Enter("trial_explorer trial_explorer trial_boss_stage");
  // The first pass brings the squad from two to three. In the second the same cage opens again and
  // the number has to stay three.
  for (int stage = 0; stage < 2; ++stage) {
    const Ref<Cage> cage = Find<Cage>();
    MoveSquad(cage->node->Position() + Vec3(1.4f, 0, 0));
    // The Ref turns empty once the cage is destroyed.
    TimeUntil([&] { return !cage; });
    // Time for a hero who joins late, so that one too many would be counted.
    game.RunFor(1);
    CHECK(Battle::ListHeroesAll().size() == 3);
    game.Do("clear-stage\nfight stage 60");
  }
}

TEST_CASE_FIXTURE(TrialRun,
                  "after the countdown the field is swept, a boss walks in, and the next stage is an ordinary one") {
  Enter("trial_survival trial_dungeon");
  const Ref<BossSpawner> spawner = Find<BossSpawner>();
  // The squad can neither fight nor fall, so the times below depend on the stage alone.
  for (const auto& hero : Battle::ListHeroesAll()) hero->isImmortal = true, hero->IsStunned = true;
  CHECK(!Find<Cage>()->CanBeOpened());
  TimeUntil([] { return Find<Cage>()->CanBeOpened(); });
  CHECK(TimeUntil([] { return Battle::instance->listMonsters.empty(); }) == AboutSeconds(4));
  CHECK(TimeUntil([&] { return spawner->isDoneInit; }) == AboutSeconds(1));
  TimeUntil(BossIntro::Instantiated);
  TimeUntil([] { return !BossIntro::instance; });
  // Taken only after isDoneInit, when the spawner has its boss.
  BaseMonster& boss = *spawner->monsterBoss;
  // The boss stands idle for two seconds after its intro before it does anything.
  CHECK(TimeUntil([&] { return boss.CurrentState() != boss.idleState.Get(); }) == AboutSeconds(2));
  boss.CallEndGame();
  CHECK(TimeUntil(Battle::IsNewEndGame) == AboutSeconds(2));

  // Only the stun is lifted by hand. Immortality is left on, to see that the next stage takes it
  // away.
  for (const auto& hero : Battle::ListHeroesAll()) hero->IsStunned = false;
  game.Do("fight stage 60");
  CHECK(!Battle::ListHeroesAll().front()->isImmortal);
  CHECK(FindNode("Gained")->IsActive());
}

TEST_CASE_FIXTURE(TrialRun, "the dungeon's chest waits for its guards, drops its gear and calls the ambush") {
  bool isReplay = false;
  SUBCASE("first win") {}
  // One level lower, the chapter counts as one that was won before.
  SUBCASE("replay") { isReplay = true, --Qov::QovApp::Instance().profile->currentRpgLevel; }
  Enter("trial_dungeon trial_boss_stage");
  CHECK(FindNode("Ambience")->Get<AudioSource>()->clip->key == "cave");
  const Ref<DungeonChest> chest = Find<DungeonChest>();
  CHECK(!chest->CanBeOpened());
  KillMonsters();
  REQUIRE(chest->CanBeOpened());
  MoveSquad(chest->node->Position() - forward * 1.5f);
  TimeUntil([&] { return !chest->CanBeOpened(); });
  // Counted from the moment the chest can't be opened any more; the call of the ambush follows a
  // second after the drop.
  CHECK(TimeUntil([] { return Find<ItemDropInMap>() != nullptr; }) == AboutSeconds(2.05));
  CHECK(TimeUntil([] { return IsTextOnScreen("Clear All Enemies"); }) == AboutSeconds(1));
  game.Do("fight stage 90");
  const std::vector<DropRateItem>& loot = RoguelikeSystem::instance->listItemCollectInMap;
  REQUIRE(loot.size() == 1);
  CHECK(loot[0].item.itemCategory == ItemCategory::Gear);
  // The first win gives a fixed piece. For a replay only the category is certain.
  if (!isReplay) CHECK(loot[0].item.id == 11);
}

TEST_CASE_FIXTURE(TrialRun, "a bonus stage ends with its last pickup, and not with one that is only hidden") {
  Enter("trial_bonus trial_boss_stage");
  const BonusGameState& bonus = *Find<BonusGameState>();
  REQUIRE(bonus.ItemsLeft().size() == 6);
  REQUIRE(game.Kept<ScriptedPlayer>().PlayUntil(game, [&] { return bonus.ItemsLeft().empty(); }, 60));
  // The last pickup doesn't end the stage in the same frame; the end follows shortly after.
  CHECK(!Battle::IsNewEndGame());
  TimeUntil(Battle::IsNewEndGame);
  CHECK(RoguelikeSystem::instance->goldCollected == 45);
  CHECK(RoguelikeSystem::instance->listItemCollectInMap.size() == 1);
}

TEST_CASE_FIXTURE(TrialRun, "a magma slime walks its line") {
  Enter("trial_bonus trial_camp");
  TimeUntil([] { return Find<MagmaSlime>() != nullptr; });
  const Ref<MagmaSlime> slime = Find<MagmaSlime>();
  // First (-4, 0, 7), then (4, 0, 7). Reaching both in this order shows that it walks the line
  // instead of stopping at one end.
  for (float side : {-1, 1}) TimeUntil([&] { return glm::distance(slime->Position(), Vec3(4 * side, 0, 7)) < 1; });
}

TEST_CASE_FIXTURE(TrialRun, "houses that come in waves clear their groups, also in their second life") {
  Enter("trial_bonus trial_camp");
  Node* waves = NewNode("Waves", PVEGameState::Current()->node);
  waves->SetActive(false);
  // The node stays inactive until both groups are set up, so neither starts with half of its
  // values.
  const Ref<SpawnGroupManager> manager = waves->Add<SpawnGroupManager>();
  for (int expDrop : {77, -1}) {
    SpawnGroup& group = *NewNode("Group", waves)->Add<SpawnGroup>();
    group.guaranteedSpawnEntries = {{AssetId<Node>("buildings/house"), waves}};
    // The first group comes at once and overrides the experience with 77. The second has -1, which
    // leaves the house its own value, and 99 seconds, which is beyond the 30 that a wait may take:
    // it can only come in time because the first was cleared.
    group.expDrop = expDrop, group.autoSpawnTime = expDrop < 0 ? 99 : 0;
  }
  waves->SetActive(true);
  manager->StartSpawn();
  for (int life = 1; life <= 2; ++life) {
    TimeUntil([&] { return manager->GetTally().come == life; });
    BaseBuilding& house = *Find<BaseBuilding>();
    // Compares two truths, so it also fails if the second house still has the 77 of the first.
    CHECK((house.GetBuildingConfig().expDrop == 77) == (life == 1));
    house.Remove(true);
  }
  TimeUntil([&] { return manager->IsCleared(); });
}

TEST_CASE_FIXTURE(TrialRun, "a run keeps its cards, kills and loot through two deaths, and is paid once") {
  const char* stages = "trial_dungeon trial_camp trial_dungeon";
  Enter(stages);
  // Numbers that are easy to find again: 41 kills, 300 gold and one card from the forced level.
  Battle::instance->SetKillCount(41);
  RoguelikeSystem::instance->goldCollected = 300;
  RoguelikeSystem::instance->ForceLevelUp();
  game.Do("fight 3\nclear-stage\nfight stage 60");
  // A copy, so what is saved in later stages can't change what they are compared with.
  const PVEPlayerData atCamp = PVEDataManager::CurrentData();
  REQUIRE(!atCamp.listAbility.empty());
  game.Do("kill");
  ComeHome();
  Enter(stages);
  game.Do("pass 0.5\ntap Continue\nwait Rewards 3");
  const auto& loot = RoguelikeSystem::instance->listItemCollectInMap;
  REQUIRE(loot.size() == 2);  // the dungeon's gear, and the camp's shard
  CHECK(loot[1].item.id > 10000);
  game.Do("fight stage 60");
  CHECK(PVEDataManager::CurrentData().listAbility == atCamp.listAbility);
  CHECK(Battle::instance->KillCount() == atCamp.KillCount);
  // Restoring must not add the cards to themselves: there are as many as were saved.
  CHECK(RoguelikeRandomRule::Instance()->UnlockedCards().size() == atCamp.listAbility.size());

  game.Do("kill");
  ComeHome();
  Enter(stages);
  game.Do("clear-stage\nfight battle 60\nsee Victory!");
  const std::vector<GameResource>& paid = CacheGameConfigs::Get().listBattleResource;
  // One piece from each of the two dungeons. The 300 gold may be there just once, although the run
  // was continued twice.
  CHECK(std::ranges::count(paid, ItemCategory::Gear, &GameResource::itemCategory) == 2);
  CHECK(std::ranges::count(paid, 300, &GameResource::amount) == 1);
  CHECK(PVEDataManager::CurrentData().loot.items.empty());
}

TEST_CASE_FIXTURE(TrialRun, "a boss leaves items on its stage") {
  // Takes the entries that drop nothing out of the tables, so the boss has to leave something and
  // the case doesn't hang on luck.
  for (const DropRateByBossId& boss : ServiceContainer::instance->dataDropRateItemOnBossDie->dataDropRateItemByBoss)
    for (DropRateItemInLevel& table : boss.dataDropRateItems->dropRateItemInLevel)
      std::erase_if(table.dropRateItems, std::mem_fn(&DropRateItem::isNoting));
  Enter("trial_boss_stage trial_camp");
  KillMonsters();
  CHECK(Find<ItemDropInMap>());
  // The items lie on the ground until the stage is left, and have to be in the saved loot
  // afterwards.
  game.Do("fight stage 60");
  CHECK(!PVEDataManager::CurrentData().loot.items.empty());
}

TEST_CASE_FIXTURE(TrialRun, "a camp may be the last stage") {
  Enter("trial_dungeon trial_camp");
  // Only the dungeon is cleared by command; the camp has to end by itself and bring the victory.
  game.Do("clear-stage\nfight battle 60\nsee Victory!");
}

TEST_CASE_FIXTURE(TrialRun, "when a boss can't be had, the player tries the stage again or goes home") {
  ExpectError("is no monster");
  std::string stage = "trial_boss_stage";
  bool triesAgain = true;
  SUBCASE("at the start") {}
  SUBCASE("after a countdown") { stage = "trial_survival"; }
  SUBCASE("home") { triesAgain = false; }
  const Ref<Node> map = &GetAsset<Node>(stage);
  // Holding the map keeps it loaded, so the battle gets the asset with the changed boss.
  const Load<Node> held = LoadAsset<Node>(stage);
  AssetId<Node>& boss = map->GetInChildren<BossSpawner>(true)->monsterRef;
  // An effect is no monster, so spawning it fails. The real id is kept for the next attempt.
  const AssetId<Node> real = std::exchange(boss, AssetId<Node>("pve/vfx_boss_enters"));
  game.Do("stages " + stage + "\nfight until Try again 60\npass 2");
  // Put back before the second attempt, which has to succeed, and for later cases that use the
  // same asset.
  boss = real;
  game.Do(triesAgain ? "tap Try again\nawait fight 30\nclear-stage\nfight battle 30\nsee Victory!"
                     : "tap Home\nwait Heroes 20");
}
