/*
 * Checks the relic table, the bonuses that owned relics give, saving, the price and outcome of
 * rolls, and the panels shown when relics act. The fixture joins a fresh RelicDatabase to the
 * game's card asset and loads the config table into it. Most cases then call Own, which
 * initialises the database from a made-up profile and hands back the resulting bonuses. Rolls are
 * made repeatable by scripting the random draw.
 */
#include "game/roguelike/relics/relic_database.h"

#include <set>

#include "engine/assets/text_asset.h"
#include "engine/data/json.h"
#include "game/backend/qov_app.h"
#include "game/data/profile/user_profile.h"
#include "game/roguelike/relics/card_activate_panel.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "game/startup/data_loader.h"
#include "tests/battle/test_battle.h"

using namespace Varnholt;

namespace {

constexpr int whetstone = 1, eye = 4, lodestone = 6, map = 8, egg = 14, ladder = 17, spark = 19;

/// The game's own relics, with their table.
struct Relics : TestBattle {
  RelicDatabase& owned = *NewNode("Relics")->Add<RelicDatabase>();
  RelicCardDB& all = GetAsset<RelicCardDB>("relics");

  Relics() {
    owned.relicCardDB = &all;
    DataLoader::HandleConfig("game_relic_config", GetAsset<TextAsset>("game_relic_config").text);
  }
  // Starts over from a profile that holds just these relics. The result refers to the database's
  // own data, so a value needed after another call must be copied out first, as `most` is below.
  const RelicRootData& Own(std::initializer_list<std::pair<int, int>> levels) {
    VnUserProfile profile;
    for (auto [id, level] : levels) profile.relics.push_back({.relicId = id, .level = level});
    owned.Initialize(profile);
    return RelicDatabase::RootData();
  }
};

}  // namespace

TEST_CASE("every relic of the table has a card with a picture of its own, and each of its levels gives more") {
  Relics game;
  std::set<const Sprite*> pictures;
  for (const ExportGameRelicModel& row : ReadTable<ExportGameRelicDbModel>("game_relic_config").relics) {
    CAPTURE(row.title);
    const BaseRelicCard* card = game.all.GetCardConfig(row.id);
    REQUIRE(card);
    CHECK(card->rarity == row.gameRarity);
    CHECK(pictures.insert(card->cardIconSprite.Get()).second);
    const auto* levelled = dynamic_cast<const LevelledRelicCard*>(card);
    // A relic with a single level has no LevelledRelicCard; the null pointer also keeps the loop
    // below from running for it.
    CHECK(bool(levelled) == (row.maxLevel > 1));
    for (int level = 1; levelled && level <= row.maxLevel; ++level) {
      // A pointer to the member of RelicRootData that this card raises, so one check serves all
      // levelled relics without naming their fields.
      const auto bonus = levelled->GetEffect().bonus;
      const float before = level == 1 ? 0 : game.Own({{row.id, level - 1}}).*bonus;
      CHECK(game.Own({{row.id, level}}).*bonus > before);
    }
  }
}

TEST_CASE("bonuses are those of the player who plays now, whatever the profile holds") {
  Relics game;
  const float most = game.Own({{whetstone, 20}}).bonusAtkDmg;
  const RelicRootData& bonus = game.Own({{whetstone, 999}, {4711, 1}, {ladder, 3}, {spark, 16}});
  // Level 999 counts for no more than level 20.
  CHECK(bonus.bonusAtkDmg == most);
  CHECK(bonus.numBonusLevelInBossChapter == 15);
  CHECK(bonus.numBonusLevelInSurvivalChapter == 5);
  CHECK(bonus.bonusUltimateRateInLevel4 > 0);
  CHECK(bonus.bonusUltimateRateInLevel16 == 0);
  // Initialising with another profile must leave nothing of the previous bonuses behind.
  CHECK(game.Own({{egg, 1}}).bonusAtkDmg == 0);
}

TEST_CASE("a relic that is gained acts at once, and saving puts it into the profile") {
  Relics game;
  Qov::QovApp& app = Qov::QovApp::Instance();
  app.UseScratchProfile();
  app.profile->relics = {{.relicId = 4711, .level = 2}, {.relicId = whetstone, .level = 2}};
  game.owned.Initialize(*app.profile);
  game.owned.UnlockRelic(whetstone);
  game.owned.UnlockRelic(egg);
  game.owned.numRolled = 2;
  CHECK(RelicDatabase::RootData().revivalFirstHeroDie);

  game.owned.SaveData();
  // Unlocking adds one level: whetstone goes from 2 to 3 in its old place and egg is appended at
  // 1. The entry 4711 must outlast the save unchanged.
  CHECK(ToJson(app.profile->relics) ==
        R"([{"RelicId":4711,"Level":2},{"RelicId":1,"Level":3},{"RelicId":14,"Level":1}])");
  CHECK(app.profile->relicRoll == 2);
}

TEST_CASE("rolls cost by their block, and bring no relic that is at its highest level") {
  Relics game;
  game.all.roolPrices = {100, 200, 300}, game.all.numCardPerBlock = 5, game.all.DEFAULT_PRICE = 999;
  // With five rolls to a block, 0 to 4 cost 100, 5 to 9 cost 200 and 10 to 14 cost 300. Roll count
  // 15 falls past the list and takes the default.
  for (auto [rolled, price] : {std::pair{0, 100}, {4, 100}, {5, 200}, {11, 300}, {15, 999}}) {
    game.owned.numRolled = rolled;
    CHECK(game.owned.GetRollPrice() == price);
  }

  game.Own({{lodestone, 1}, {egg, 1}});
  // The list made with true still holds egg, which has no level left to gain at 1. With false it
  // drops out, so lodestone moves to the front.
  const auto shown = game.all.GetUniqRelicCard(true), rolled = game.all.GetUniqRelicCard(false);
  CHECK(std::tuple(shown.at(0)->id, shown.at(1)->id, shown.at(2)->id) == std::tuple(egg, lodestone, ladder));
  CHECK(rolled.size() == shown.size() - 1);
  CHECK(rolled.at(0)->id == lodestone);
}

TEST_CASE("a roll brings what the weights decide, anything where nothing weighs, and first what it was meant to") {
  Relics game;
  const Map<GameRarity, int> weights{{GameRarity::Common, 60}, {GameRarity::Rare, 30}, {GameRarity::Epic, 10}};
  std::erase_if(game.all.relicCards,
                [](auto& card) { return card->id != lodestone && card->id != eye && card->id != map; });
  // Weighed, the draws fit shares of 10, 30 and 60 in the order map, eye, lodestone: 5 lies under
  // 10, 15 under 40, 41 beyond. Unweighed, they fit equal thirds: 0.41 is in the second, 0.9 in
  // the third.
  for (const auto& [isWeighed, draw, relic] : {std::tuple{true, 0.05, map},
                                               {true, 0.15, eye},
                                               {true, 0.41, lodestone},
                                               {false, 0.05, map},
                                               {false, 0.41, eye},
                                               {false, 0.9, lodestone}}) {
    CAPTURE(draw);
    game.all.rarityWeights = isWeighed ? weights : Map<GameRarity, int>();
    // Clears the relic and the roll count left by the previous pass.
    game.Own({});
    ScriptRandom(RandomKind::Engine, {draw});
    CHECK(game.owned.Roll()->id == relic);
  }

  game.owned.customTargetCard = game.all.relicCards.front();
  const int meant = game.owned.customTargetCard->id, before = game.owned.GetRelicUnlockedLevel(meant);
  CHECK(game.owned.Roll()->level == before + 1);
  // One roll from the last pass of the loop and one for the target card, which is cleared once it
  // has been granted.
  CHECK(game.owned.numRolled == 2);
  CHECK(!game.owned.customTargetCard);

  // These are the top levels of the three cards left, so the roll returns null and isn't counted.
  game.Own({{lodestone, 10}, {eye, 10}, {map, 5}});
  CHECK(!game.owned.Roll());
  CHECK(game.owned.numRolled == 0);
}

TEST_CASE("relics that act together show one after the other, and the time stands until the last has gone") {
  Relics game;
  std::string done;
  CardActivatePanel::ShowCardActivatePanel(egg, "", [&] { done += "egg "; });
  CardActivatePanel::ShowCardActivatePanel(ladder, "", [&] { done += "ladder"; });
  // After 4 seconds the first panel has finished but the second still holds the time at zero; by 7
  // seconds both are gone.
  game.Pass(4);
  CHECK(done == "egg ");
  CHECK(Time::Scale() == 0);
  game.Pass(3);
  CHECK(done == "egg ladder");
  CHECK(Time::Scale() == 1);
}
