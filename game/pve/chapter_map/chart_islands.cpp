/*
 * Picks the island template for a chapter: its own if it has one, else one from its theme, taken
 * in turn.
 */
#include "game/pve/chapter_map/chart_islands.h"

#include "game/data/service_container.h"
#include "game/pve/campaign_data.h"

namespace Varnholt {

Node& ChartIslands::Of(int chapter) const {
  if (const Ref<Node>* own = dictionaryOfSpineMap.Find(chapter + 1)) return **own;
  const std::span chapters = ServiceContainer::instance->campaignData->levelData;
  const int theme = chapters[chapter].themeId;
  const std::vector<Ref<Node>>* ofTheme = islandSprites.Find(theme);
  const std::vector<Ref<Node>>& islands = ofTheme ? *ofTheme : islandSprites.begin()->second;
  // Counts the earlier chapters of the theme: with two islands, the third chapter finds 2 before
  // it and gets the first island again. An unknown theme borrows the islands of the first entry.
  return *islands[std::ranges::count(chapters.first(chapter), theme, &PVELevel::themeId) % islands.size()];
}

}  // namespace Varnholt
