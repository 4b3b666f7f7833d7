/// The modes beside the campaign, played from their menus.
#include "engine/time/clock.h"
#include "game/combat/character/health_component.h"
#include "game/data/service_container.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/pve/game_mode_data.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/rushes/farm_tower_data.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/relics/relic_database.h"
#include "tests/drivers/few_or_many.h"
#include "tests/drivers/fights/mode_runs.h"
#include "tests/engine/expected_errors.h"
#include "tests/sessions/ended_battle.h"

using namespace Varnholt;

namespace {

// Brings a test player home with unhurt, seeded fights, and plays single levels from there. The
// static helpers read the running game's own objects, so they need an open game.
struct Challenger {
  static VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }
  static int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }
  static const TowerData& Tower() { return *ServiceContainer::instance->bossTowerData; }

  explicit Challenger(const std::string& player = "challenger") : game("--player " + player + " --size 54x96") {
    game.Do("frame-rate 10\nwait Heroes 60\npass 1\nplays unhurt seeded");
  }

  /// Each level ends by its own rule, pays its list once, and leads back to its menu.
  void Win(const std::string& mode, int level, CurrencyType paid, int amount) {
    INFO(mode, " ", level);
    // The balance is read before entering, so that whatever the level pays, at its end or on the
    // way, counts towards the difference.
    const int before = Held(paid);
    EnterLevel(game, mode, level);
    // The gear for extra drops is worn on purpose: the payment below must still be exactly the
    // listed amount.
    game.Do("await fight 60\nwear gold_drop\nwear soul_drop\nfight battle 900");
    REQUIRE(!BattleController::IsGameOver());
    const RoguelikeSystem& loot = *RoguelikeSystem::instance;
    // Read before going home, while the battle's loot is still there.
    gathered = paid == CurrencyType::Soul ? loot.soulCollected : loot.goldCollected;
    game.Do("tap Home\nwait Challenge 30\npass 3\naudit");
    CHECK(Held(paid) - before == amount);
  }

  Testbed game;
  int gathered = 0;  // of what the last battle was about, or else coins
};

// Returns the first entry of that currency, so a second one in the same list would not be counted;
// a list without it gives 0.
int AmountOf(const std::vector<GameResource>& rewards, CurrencyType type) {
  for (const GameResource& reward : rewards)
    if (reward.itemCategory == ItemCategory::Currency && reward.id == int(type)) return reward.amount;
  return 0;
}

}  // namespace

TEST_CASE("every level of the rushes and of the tower can be won") {
  Challenger player("chapter-29-at-100");
  for (CurrencyType ticket : {CurrencyType::GoldRushTicket, CurrencyType::SoulRushTicket, CurrencyType::TowerTicket})
    CurrencyManager::Instance()->AddCurrency(ticket, 1, "", "");  // so that its menu offers the next level
  const ServiceContainer& services = *ServiceContainer::instance;
  // The rush tables hold one row more than there are stages to play: four rows make three stages.
  // The tower uses all of its rows.
  const int stages = int(services.farmCoinData->levelData.size()) - 1,
            floors = int(player.Tower().towerLevelData.size());
  // The long run plays the levels in order from 1 to count; the short one draws a single level
  // from the same range.
  auto play = [&](const char* mode, int count, auto&& win) {
    if (FewOrMany(0, 1))
      for (int level = 1; level <= count; ++level) win(mode, level);
    else
      win(mode, 1 + player.game.Any(size_t(count)));
  };
  // The table is changed in place so that the bonus is the same known share for coins and souls.
  auto& relics = const_cast<RelicRootData&>(RelicDatabase::RootData());
  relics.rateBonusCoinGain = relics.rateBonusSoulGain = 20;  // percent
  auto winRush = [&](const char* mode, int level, CurrencyType paid, const std::vector<GameResource>& written) {
    // Whole numbers round down: 33 written coins give 3960 / 100, which is 39.
    const int amount = AmountOf(written, paid) * 120 / 100;
    player.Win(mode, level, paid, amount);
    CHECK(player.gathered == amount);  // what was shown
  };
  play("gold_rush", stages, [&](const char* mode, int level) {
    winRush(mode, level, CurrencyType::Coin, services.farmCoinData->GetRewards(level));
    CHECK(player.Profile().coinTowerLevel == level);
  });
  play("soul_rush", stages, [&](const char* mode, int level) {
    winRush(mode, level, CurrencyType::Soul, services.farmSoulData->GetRewards(level));
    CHECK(player.Profile().soulTowerLevel == level);
  });
  play("tower", floors, [&](const char* mode, int level) {
    player.Win(mode, level, CurrencyType::Gem, AmountOf(player.Tower().GetRewards(level), CurrencyType::Gem));
    // Winning moves on by one floor, but the last floor stays the current one.
    CHECK(player.Profile().currentTowerBossLevel == std::min(level + 1, floors));
  });
}

TEST_CASE("every game of the crystal defence can be won, and leads on to the next stage") {
  Challenger player("chapter-29-at-100");  // anybody weaker takes too long for the last games
  const int rounds = PVEDataManager::GetCountDefenderLevel(), perGame = PVEDataManager::GetDefenderLevelToSave();
  // A game is a block of consecutive rounds, and whole division leaves out an incomplete block at
  // the end.
  const int games = rounds / perGame;
  auto win = [&](int level) {
    int wood = 0;
    // Adds up the rounds of this game. With five rounds per game, level 3 covers rounds 11 to 15,
    // and the profile must then stand at round 16.
    for (int round = 1; round <= perGame; ++round)
      wood +=
          AmountOf(PVEDataManager::GetDefenderRoundData((level - 1) * perGame + round).winRewards, CurrencyType::Wood);
    player.Win("defence", level, CurrencyType::Wood, wood);
    CHECK(player.Profile().defenderRound == 1 + level * perGame);
    // After the last game the menu keeps showing that one, as there is no next.
    player.game.Do("see Stage: " + std::to_string(std::min(level + 1, games)) + "/" + std::to_string(games));
  };
  if (FewOrMany(0, 1))
    for (int level = 1; level <= games; ++level) win(level);
  else
    win(1 + player.game.Any(size_t(games)));
}

TEST_CASE("what the first boss of a floor has done to the squad is still there when the second comes") {
  Challenger player;
  EnterLevel(player.game, "tower", 1);
  player.game.Do("await fight 60\nfight 10");
  const size_t cards = RoguelikeRandomRule::Instance()->UnlockedCards().size();
  // Makes sure that there are cards to lose, or the later comparison would prove nothing.
  REQUIRE(cards == 5);
  // The player has been unhurt so far. Being mortal starts only when the boss is there, so the
  // squad surely reaches it.
  player.game.Do("fight until Boss 300\nplays mortal");
  BaseHeroController& hero = *BattleController::ListHeroesAll()[0];
  hero.characterHeath->hp = hero.characterHeath->maxHp / 2;
  const float wounded = hero.characterHeath->hp;
  player.game.Do("fight stage 60");
  CHECK(player.Profile().currentTowerBossRound == 2);
  CHECK(RoguelikeRandomRule::Instance()->UnlockedCards().size() >= cards);
  // Leaves room for a little healing but not for a fresh hero: with 100 health the wound leaves
  // 50, and anything from 75 on fails.
  CHECK(BattleController::ListHeroesAll()[0]->characterHeath->hp < wounded * 1.5f);

  player.game.Do("fell-squad\nplays gives-up\nfight battle 60");
  // A lost battle puts the floor back to its first boss.
  CHECK(player.Profile().currentTowerBossRound == 1);
}

TEST_CASE("a new day brings tickets to whoever has none left") {
  Challenger player;
  CurrencyManager& wallet = *CurrencyManager::Instance();
  // The player starts with five tickets of each kind, so one gold ticket is left and no soul
  // ticket. After the new day both stand at 1: only the empty one was filled.
  wallet.AddCurrency(CurrencyType::GoldRushTicket, -4, "", "");
  wallet.AddCurrency(CurrencyType::SoulRushTicket, -5, "", "");
  PlayerDailyReward& daily = player.Profile().dailyRewardProfile;
  // Marks the day's video as used, so that the new day has something to give back.
  daily.numGoldRushAd = 0;
  player.game.Do("wait-days 1\ntap Challenges\nwait Gold Rush 10\npass 1");
  CHECK(player.Held(CurrencyType::GoldRushTicket) == 1);
  CHECK(player.Held(CurrencyType::SoulRushTicket) == 1);
  CHECK(daily.numGoldRushAd == 1);

  // Now the last gold ticket goes too, and the menu offers a video in its place until the day
  // changes.
  wallet.AddCurrency(CurrencyType::GoldRushTicket, -1, "", "");
  player.game.Do("tap GoldRush\npass 0.5\nsee Watch");
  player.game.Do("wait-days 1\nback\npass 1\nnot Watch");  // the menu stayed open overnight
  CHECK(player.Held(CurrencyType::GoldRushTicket) == 1);
}

TEST_CASE("the menu of a rush names what it pays, to the last soul, and a quick raid pays that again") {
  Challenger player;
  const_cast<RelicRootData&>(RelicDatabase::RootData()).rateBonusSoulGain = 5;  // percent
  // 460 souls with 5 percent on top make exactly 483, the number that both the menu and the raid
  // must give.
  ServiceContainer::instance->farmSoulData->levelData[0].winRewards[0].amount = 460;
  player.game.Do("tap Challenges\nwait Soul Rush 10\npass 0.5\ntap SoulRush\npass 0.5\nsee 483");
  player.Profile().soulTowerLevel = 1;  // that stage is won
  const int before = player.Held(CurrencyType::Soul);
  player.game.Do("tap QuickRaid\npass 1");
  CHECK(player.Held(CurrencyType::Soul) == before + 483);
}

TEST_CASE("a video brings a ticket for the rush that it was watched for") {
  Challenger player;
  player.game.Do("tap Challenges\nwait Gold Rush 10\npass 0.5");
  // Taking all five tickets is what makes the menu offer the video.
  CurrencyManager::Instance()->AddCurrency(CurrencyType::GoldRushTicket, -5, "", "");
  player.game.Do("tap GoldRush\npass 0.5");
  player.game.Do("tap Watch\npass 3");
  CHECK(player.Held(CurrencyType::GoldRushTicket) == 1);
  // The soul tickets are untouched, so the reward did not go to the wrong rush.
  CHECK(player.Held(CurrencyType::SoulRushTicket) == 5);
}

TEST_CASE("tables that lack what the player has reached offer the nearest level") {
  Challenger player;
  std::vector<GameModeConfigDto>& rows = ServiceContainer::instance->farmCoinData->levelData;
  // Four rows leave stage 3 as the highest, though the profile says 20.
  rows.resize(4);
  player.Profile().coinTowerLevel = 20;
  player.game.Do("tap Challenges\nwait Gold Rush 10\npass 0.5\nsee Stage 3");
  player.game.Do("tap GoldRush\npass 0.5\nsee Stage 3\ntap Challenge\nwait You’ve completed the highest stage!... 2");
  player.game.Do("pass 0.5\ntap Yes\npass 0.5\ntap Close");
  // With no rows at all the menus must still open and close, and a quick raid must not take a
  // ticket: all five are still there.
  rows.clear();
  player.game.Do("pass 1\ntap SoulRush\npass 0.5\ntap Close\npass 0.5\ntap GoldRush\npass 0.5\ntap QuickRaid\npass 1");
  CHECK(player.Held(CurrencyType::GoldRushTicket) == 5);
}

TEST_CASE("a rush that can't be built opens the curtain and can be tried again") {
  Challenger player;
  // Announced before the level is entered, since the error comes while it loads.
  ExpectError("this rush has no levels");
  EnterLevel(player.game, "gold_rush", 1);
  // The levels have to vanish after the battle's controller exists but before the rush is built
  // from them.
  REQUIRE(player.game.RunUntil(BattleController::Instantiated, 20));
  FarmLevels& levels = PVEDataManager::Instance()->farmTowerData->dictLevels[FarmResourceType::Coin];
  // The exchange keeps the sound levels aside, so that the second try finds them again.
  const FarmLevels sound = std::exchange(levels, {});
  player.game.Do("wait The battle could not be loaded. 20");
  levels = sound;
  player.game.Do("pass 1\ntap Yes\nawait fight 60");
}
