/*
 * Checks the game's text table as a whole, so that a missing or unsuitable translation fails here
 * and not on a player's screen. The first part walks through every cell and compares it with the
 * first language column. The second gathers the keys that enums, design files and cards build at
 * run time, and looks each one up among the keys of the table. A new enum value or relic therefore
 * needs its text before this test passes.
 */
#include <set>

#include "engine/assets/text_asset.h"
#include "engine/base/strings.h"
#include "engine/data/csv.h"
#include "engine/format/number.h"
#include "engine/text/font.h"
#include "engine/text/letters.h"
#include "engine/text/text.h"
#include "game/core/scenes/tooltip_loader.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/currency_type.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/profile/carnival_quest.h"
#include "game/data/shared_types.h"
#include "game/progression/adventure/adventure_log_data.h"
#include "game/progression/quests/quest_controller.h"
#include "game/pvp/league_helper.h"
#include "game/roguelike/cards/base_card.h"
#include "game/roguelike/relics/relic_card_db.h"
#include "server/content/content.h"
#include "tests/drivers/counting.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

// Keeps three characters from each brace, enough for "{0}"; a place with a format such as "{0:N1}"
// is kept as "{0:". As a set it ignores order and repetition, since a translation may move a place
// or use it twice.
static std::set<std::string> PlacesIn(const std::string& text) {
  std::set<std::string> places;
  for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1)) places.insert(text.substr(at, 3));
  return places;
}

// TakeLetter moves "place" on, which is why the loop has no step of its own. A letter fails if it
// has no glyph, or if the glyph comes from a face other than the font's main one.
static bool CanBeDrawn(const std::string& text) {
  Font& font = Font::Default();
  for (size_t place = 0; place < text.size();)
    if (Font::Glyph glyph = font.Find(TakeLetter(text, place)); glyph.index == 0 || glyph.face != font.Main())
      return false;
  return true;
}

constexpr size_t longestAlike = 20;  // bytes; shorter texts may read the same in two languages

/// In them a place is a name, or a number that never is 1.
static bool IsNeverOne(const std::string& key) { return key.starts_with("CARD_") || key.starts_with("GEAR_SET_"); }

// Gives the text as a player would read it with 1 in up to four places, the case in which a fixed
// plural goes wrong: "{0} gems" becomes "1 gems".
static std::string WithOnes(const std::string& text) {
  return PlainText(ReplaceAll(Format(text, {1, 1, 1, 1}), "__remainCount__", "1"));
}

TEST_CASE("every text is there in every language, can be drawn, and fits every number") {
  TestLoop loop;
  std::vector<CsvRow> rows = ParseCsv(GetAsset<TextAsset>("localization").text);
  const std::string refused = GetAsset<TextAsset>("word_blacklist").text;
  std::vector<std::string> needed;
  // Column 0 holds the keys, so languages begin at 1. Each one also needs a name of its own, a
  // section in the word list and rules for numbers.
  for (size_t i = 1; i < rows[0].size(); ++i) {
    const std::string& language = rows[0][i];
    needed.push_back("LANGUAGE_" + language);
    // The line breaks on both sides make it match a whole heading line, not a name inside a longer
    // one.
    CHECK_MESSAGE(refused.find("\n# " + language + "\n") != refused.npos, "word_blacklist.txt lacks ", language);
    REQUIRE_NOTHROW(UnfittingNumber("", language));
  }

  std::set<std::string> keys;
  for (const CsvRow& row : rows) {
    CAPTURE(row[0]);
    // The insertion fails for a key that is already there, which catches duplicate rows.
    CHECK(keys.insert(row[0]).second);
    // Stops the test here, because the loop below uses the column number in the header row as
    // well.
    REQUIRE(row.size() == rows[0].size());
    for (size_t i = 1; i < row.size(); ++i) {
      CAPTURE(row[i]);
      CHECK(!row[i].empty());
      CHECK(CanBeDrawn(row[i]));
      CHECK(PlacesIn(row[i]) == PlacesIn(row[1]));
      // Finds texts that were copied and never translated. The length is taken from the first
      // language with its places filled, and exactly 20 bytes may still be alike.
      if (i > 1 && WithOnes(row[1]).size() > longestAlike) CHECK_MESSAGE(row[i] != row[1], "not yet in ", rows[0][i]);
      if (!IsNeverOne(row[0])) CHECK(UnfittingNumber(WithOnes(row[i]), rows[0][i]) == "");
    }
  }

  // Builds keys such as "RARITY_" plus the name of the enum value. Values with a negative number
  // need no text.
  auto need = [&](const std::string& family, const Type& type) {
    for (auto& [name, number] : type.names)
      if (number >= 0) needed.push_back(family + name);
  };
  need("CURRENCY_", TypeOf<CurrencyType>());
  need("RARITY_", TypeOf<GameRarity>());
  need("CARD_TAG_", TypeOf<CardTag>());
  need("CLASS_", TypeOf<CharacterClass>());
  need("QUEST_", TypeOf<QuestType>());
  need("EVENT_QUEST_", TypeOf<DayCarnivalQuestType>());
  need("LEAGUE_TIER_", TypeOf<GameLeagueTier>());
  for (const std::string& season : GetAsset<Server::DesignFile>("battle_pass").battlePassSeasons.names)
    needed.push_back(season);
  for (const AdventureLogLevelData& level : ReadTable<std::vector<AdventureLogLevelData>>("adventure_progression"))
    for (const std::string& feature : level.featureEnables) needed.push_back("FEATURE_" + feature);
  for (const TooltipConfigDTO& tip : *TooltipLoader::Load()) needed.push_back(tip.text);
  Value characters = ParseJson(GetAsset<TextAsset>("characters").text);
  for (const Value& one : characters.Items()) needed.push_back(one["Slug"].Text());
  // Without a manager of texts these give their keys.
  for (int hero : {1, 2, 3, 10, 11, 12, 13})
    for (int slot = 0; slot < 4; ++slot) needed.push_back(HeroCollectionDB::GetSkillName(hero, slot));
  // Title and both descriptions are looked up as keys, so each relic needs all of them in the
  // table.
  for (const Ref<BaseRelicCard>& relic : GetAsset<RelicCardDB>("relics").relicCards)
    needed.insert(needed.end(), {relic->Title(), relic->Description(), relic->GetDescription()});
  // A plain CHECK goes on after a failure, so one run lists every key that is lacking.
  for (const std::string& key : needed) CHECK_MESSAGE(keys.contains(key), key);
}
