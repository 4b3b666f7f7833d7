/*
 * Turns the loaded levels into chapters with stages and numbers all the stages in one run.
 * ParseData has to come before OnLoadData, which counts what levelData holds. The two lookups then
 * read that count, and answer a place outside it with a stage or bound near it.
 */
#include "game/pve/campaign_data.h"

#include "engine/base/log.h"
#include "engine/scenes/node.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/profile/profile_records.h"

namespace Varnholt {

namespace {

std::vector<DataRound> StagesOf(GameRPGLevelDto& level) {
  if (level.routes.empty()) return {};
  // Only the route with the lowest number is used. Its rounds are sorted in place, which is
  // harmless to the caller of ParseData, as that took the levels by value.
  GameRpgRouteDto& route =
      *std::min_element(level.routes.begin(), level.routes.end(), [](auto& a, auto& b) { return a.route < b.route; });
  std::stable_sort(route.rounds.begin(), route.rounds.end(), [](auto& a, auto& b) { return a.round < b.round; });
  std::vector<DataRound> stages;
  // The last round is told by its address, so the loop must go by reference and after the sorting.
  for (GamePVERoundDto& round : route.rounds)
    stages.push_back({round.name, &round == &route.rounds.back(), round.mapType, round.mapName, round.survivalTime,
                      round.winRewards, round.loseRewards, round.firstWinRewards});
  return stages;
}

}  // namespace

std::string PVELevel::NameKey() const { return TextKey("CHAPTER_", name); }

std::string PVELevel::ShownName() const {
  const std::string shown = Localized(NameKey());
  return shown == NameKey() ? name : shown;
}

void CampaignData::ParseData(std::vector<GameRPGLevelDto> levels) {
  std::stable_sort(levels.begin(), levels.end(), [](auto& a, auto& b) { return a.level < b.level; });
  levelData.clear();
  for (GameRPGLevelDto& level : levels) {
    if (std::vector<DataRound> stages = StagesOf(level); !stages.empty())
      levelData.push_back({level.level, level.name, level.replayable, {std::move(stages)}, level.themeId});
    else
      LogError("chapter " + std::to_string(level.level) + " has no stages and is left out");
  }
}

void CampaignData::OnLoadData() {
  rpgIndexes.clear();
  int stages = 0;
  // A chapter is its position in levelData, not its level number, so one that was left out moves
  // the later ones up. Chapters with 3 and 2 stages give the indexes 0 to 4, and the first stage
  // of the second chapter has 3.
  for (int chapter = 0; chapter < HighestLevel(); ++chapter) {
    stages = int(levelData[chapter].levelData.listRound.size());
    for (int stage = 0; stage < stages; ++stage)
      rpgIndexes.emplace_back(int(rpgIndexes.size()), chapter, stage, stages);
  }
  // One past the end: in that example index 5, chapter 2, stage 2.
  maxRpgIndex = RpgIndex(int(rpgIndexes.size()), HighestLevel(), stages, 1);
}

RpgIndex CampaignData::GetRpgIndex(int chapter, int stage) const {
  const RpgIndex* last = nullptr;
  for (const RpgIndex& index : rpgIndexes) {
    if (index.chapter != chapter) continue;
    if (index.stage == stage) return index;
    last = &index;
  }
  // A stage that the chapter lacks becomes its last one. A chapter without entries gives the lower
  // bound if it is negative, and the upper one if it lies past the end.
  return last ? *last : chapter < HighestLevel() ? minRpgIndex : maxRpgIndex;
}

RpgIndex CampaignData::GetRpgIndexByIndex(int index) const {
  if (index < 0) return minRpgIndex;
  return index < int(rpgIndexes.size()) ? rpgIndexes[index] : maxRpgIndex;
}

}  // namespace Varnholt
