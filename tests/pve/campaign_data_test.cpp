/*
 * Feeds small tables to CampaignData and TowerData and reads back what they make of them. The
 * campaign sorts its chapters and stages and numbers the stages through all chapters, so a place
 * can be asked for by chapter and stage or by one running index. Places outside the tables are
 * brought to fixed answers at either end. The tower fills levels that have no design of their own.
 */
#include "game/pve/campaign_data.h"

#include "game/pve/game_mode_data.h"
#include "tests/engine/expected_errors.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

GamePVERoundDto Stage(int round, std::string name) {
  GamePVERoundDto stage;
  stage.round = round;
  stage.name = std::move(name);
  return stage;
}

GameRPGLevelDto Chapter(int level, std::vector<GameRpgRouteDto> routes) {
  GameRPGLevelDto chapter;
  chapter.level = level;
  chapter.routes = std::move(routes);
  return chapter;
}

GameRpgRouteDto Stages(int count) {
  GameRpgRouteDto route;
  for (int i = 0; i < count; ++i) route.rounds.push_back(Stage(i, "stage"));
  return route;
}

// Puts a whole place into one string: running index, chapter and stage from 0, and the number of
// stages in that chapter. The third stage of the second chapter reads "7 is 1.2 of 5".
std::string Text(const RpgIndex& place) {
  return std::to_string(place.index) + " is " + place.ToString() + " of " + std::to_string(place.chapterStageCount);
}

}  // namespace

TEST_CASE("the campaign counts its stages through all chapters") {
  TestLoop loop;
  CampaignData& campaign = *NewAsset<CampaignData>();
  campaign.OnLoadData();
  CHECK(Text(campaign.GetRpgIndex(0, 0)) == "0 is 0.0 of 1");  // nothing to play yet
  // The error has to be announced before ParseData runs into the empty chapter.
  ExpectError("chapter 4 has no stages");
  // Chapters come out of order and are sorted by level, which leaves 5, 5 and 3 stages, 13 in all.
  // Chapter 4 is reported and takes no index.
  campaign.ParseData({Chapter(3, {Stages(3)}), Chapter(4, {}), Chapter(1, {Stages(5)}), Chapter(2, {Stages(5)})});
  campaign.OnLoadData();

  // Stage 2 of chapter 1 is 5 + 2 = 7. A stage too high is cut to the chapter's last, so 9 becomes
  // 4 and the index 5 + 4 = 9. A chapter below the table gives -1, one beyond it 13, the index
  // after the last stage.
  struct {
    int chapter, stage;
    const char* place;
  } cases[] = {{0, 0, "0 is 0.0 of 5"},  {1, 2, "7 is 1.2 of 5"},    {1, 9, "9 is 1.4 of 5"},
               {2, 2, "12 is 2.2 of 3"}, {-2, 0, "-1 is -1.1 of 0"}, {7, 0, "13 is 3.3 of 1"}};
  for (const auto& [chapter, stage, place] : cases) CHECK(Text(campaign.GetRpgIndex(chapter, stage)) == place);
  CHECK(campaign.GetRpgIndexByIndex(0).isPlaceHolder);
  CHECK(Text(campaign.GetRpgIndexByIndex(-5)) == "-1 is -1.1 of 0");
  // Two chapters of 5 lie before it, so index 10 is the first stage of the third.
  CHECK(Text(campaign.GetRpgIndexByIndex(10)) == "10 is 2.0 of 3");
  CHECK(Text(campaign.GetRpgIndexByIndex(99)) == "13 is 3.3 of 1");
}

TEST_CASE("of a chapter's routes the lowest is played, in the order of its rounds") {
  TestLoop loop;
  // Both orders are upset on purpose: the high route is handed over first, and the low one has its
  // rounds reversed. The stage "never" has the lowest round of all, yet it belongs to the route
  // that isn't played.
  GameRpgRouteDto low{{}, 1, "low", {Stage(2, "last"), Stage(1, "first")}}, high{{}, 2, "high", {Stage(0, "never")}};
  CampaignData& campaign = *NewAsset<CampaignData>();
  campaign.ParseData({Chapter(1, {high, low})});
  const std::vector<DataRound>& stages = campaign.levelData[0].levelData.listRound;
  REQUIRE(stages.size() == 2);
  CHECK(stages[0].name == "first");
  CHECK(!stages[0].isLastRound);
  CHECK(stages[1].isLastRound);
}

TEST_CASE("tower levels beyond the designed ones take those in turn, also when a longer table comes later") {
  TestLoop loop;
  TowerData& tower = *NewAsset<TowerData>();
  tower.towerLevelData.resize(2);
  tower.towerLevelData[0].levelData.listRound.resize(1);
  tower.towerLevelData[1].levelData.listRound.resize(2);
  // Two levels are designed, with 1 and 2 rounds. After the table of 3 the list already holds 1,
  // 2, 1; if the table of 6 took turns through those three, the result would be 121121. The number
  // of designed levels therefore has to outlast the first call.
  for (size_t rows : {3, 6}) tower.ParseData(std::vector<GameModeConfigDto>(rows));
  std::string rounds;
  for (const TowerLevel& level : tower.towerLevelData) rounds += std::to_string(level.levelData.listRound.size());
  CHECK(rounds == "121212");
}
