/*
 * Fills the server's content in two steps and answers questions about it. The constructor merges
 * the design files, then ReadTables parses the packed tables into typed lists. Look-ups by id hand
 * out pointers into those lists, good only until the tables are read again. Seasons are computed
 * from a first start and a fixed length, not stored.
 */
#include "server/content/content.h"

#include "engine/assets/files.h"
#include "engine/data/json.h"
#include "game/data/tables/version_metadata.h"
#include "game/startup/loading_config.h"

namespace Server {

constexpr const char* files[] = {"battle_pass", "gift_codes", "league",        "new_players",
                                 "notices",     "raids",      "remote_values", "texts"};

Content::Content() {
  const Type& type = TypeOf<Design>();
  for (const char* file : files) {
    const Design& part = GetAsset<DesignFile>(file);
    // Only fields that differ from the defaults are copied, so a file leaves alone what it doesn't
    // mention. Where two files set the same field, the later one in the list wins, with the whole
    // field.
    for (const Field& field : type.fields)
      if (!Equal(*field.type, field.In(&part), field.In(type.defaults)))
        Copy(*field.type, field.In(static_cast<Design*>(this)), field.In(&part));
  }
  const LoadingConfig& loading = GetAsset<LoadingConfig>("loading");
  tableKey = loading.AesKey(), tableVector = loading.AesIV();
}

void Content::ReadTables() {
  const std::string folder = "tables";
  for (const std::string& path : PackedFiles(folder)) {
    const Bytes text = PackedFile(path).value();
    // The key is the path without its folder and slash: "tables/gears" becomes "gears".
    tables[path.substr(folder.size() + 1)].assign(reinterpret_cast<const char*>(text.data()), text.size());
  }
  gears = FromJson<GearConfig>(tables.Get("gears")).gears;
  gachas = FromJson<std::vector<GameGachaRateDto>>(tables.Get("game_gacha"));
  shop = FromJson<GetShopDataResponse>(tables.Get("shop"));
  buildings = FromJson<std::vector<GameBuildingConfig>>(tables.Get("buildings"));
  chestsOfBuildings = FromJson<GameMatchDropChestConfig>(tables.Get("match_drop_chest_configs")).dropChestCountConfigs;
  chapterPay = ChapterPay(FromJson<std::vector<GameRPGLevelDto>>(tables.Get("campaigns")));
  // Emptied first because the loop appends: a second reading would otherwise double the chests.
  raidChests.clear();
  for (const auto& chest : FromJson<std::vector<GameChestConfigDto>>(tables.Get("chests")))
    if (chest.group == ChestGroup::PvpBattleReward) raidChests.emplace_back(chest);
  islanders = FromJson<std::vector<Islander>>(tables.Get("opponents"));
  islandModules = FromJson<std::vector<IslandModule>>(tables.Get("island_modules"));
  tableNames.clear();
  for (const GameVersionConfig& table : FromJson<GameVersionMetadata>(tables.Get("versions")).configs)
    tableNames.push_back(table.name);
}

template <class T, class Id>
static const T* FindById(const std::vector<T>& list, const Id& id) {
  auto found = std::find_if(list.begin(), list.end(), [&](const T& one) { return one.id == id; });
  return found == list.end() ? nullptr : &*found;
}
const GameGachaRateDto* Content::FindGacha(int id) const { return FindById(gachas, id); }
const GameBuildingConfig* Content::FindBuilding(int id) const { return FindById(buildings, id); }
const ChestItemDropRate* Content::FindRaidChest(int id) const { return FindById(raidChests, id); }

// Numbers begin at 1, and each end is the next start. With 28 days, season 3 starts 56 days after
// the first; with three names, season 4 has the first name again.
Season SeasonNumbered(const Seasons& seasons, int number) {
  const TimeSpan length = TimeSpan::FromDays(seasons.days);
  const DateTime start = seasons.first.As(DateTime::Kind::Utc) + TimeSpan{length.ticks * (number - 1)};
  const size_t names = seasons.names.size();
  return {number, start, start + length, names ? seasons.names[size_t(number - 1) % names] : ""};
}

// Spreads castle levels evenly over the chapters, rounding down: with 11 levels and 21 chapters,
// level 6 gives 5 * 20 / 10 = 10. Fewer than two levels would leave nothing to divide by.
std::vector<GameResource> Content::AtCastle(int level, std::vector<GameResource> written) const {
  const GameBuildingConfig* castle = FindBuilding(castleId);
  const int levels = castle ? int(castle->levels.size()) : 0;
  if (levels < 2) return written;
  return chapterPay.Grown(std::move(written), (level - 1) * (chapterPay.Chapters() - 1) / (levels - 1));
}

// Whole seasons that have passed, plus one: 60 days in, at 28 days each, is season 3. Before the
// first start it is season 1.
Season SeasonAt(const Seasons& seasons, DateTime now) {
  const int64_t ended = (now - seasons.first).ticks / TimeSpan::FromDays(seasons.days).ticks;
  return SeasonNumbered(seasons, int(std::max<int64_t>(ended, 0)) + 1);
}

}  // namespace Server
