/*
 * Turns the rows of the event's table into the lists that the rest of the event reads. Each Setup
 * clears its list first, so a table can be loaded again without doubling. Quests come grouped by
 * day, while packs are grouped here; the flat quest list is built from the groups on first use.
 */
#include "game/progression/event/carnival_catalogue.h"

namespace Varnholt {

void Quest7DayCarnivalData::Setup(const std::vector<GameCarnivalQuestDayDto>& questdays) {
  listQuestCarnival.clear();
  _flatListQuestCarnival.clear();
  for (const GameCarnivalQuestDayDto& day : questdays) {
    ListQuestInDayCarnival& made = listQuestCarnival.emplace_back(ListQuestInDayCarnival{day.day, {}});
    for (const GameCarnivalQuestItemDto& quest : day.quests)
      made.listQuestInDayCarnival.push_back(
          {quest.id, day.day, quest.valueGet, quest.score, quest.rewards, quest.carnivalQuestType});
  }
}

const std::vector<QuestDayCarnivalItem>& Quest7DayCarnivalData::QuestItems() const {
  // Empty means not built yet. Setup empties it, so the next read sees the new table; pointers
  // from Find last no longer than that.
  if (_flatListQuestCarnival.empty())
    for (const auto& [day, quests] : listQuestCarnival)
      _flatListQuestCarnival.insert(_flatListQuestCarnival.end(), quests.begin(), quests.end());
  return _flatListQuestCarnival;
}

const QuestDayCarnivalItem* Quest7DayCarnivalData::Find(int questId) const {
  const auto quest = std::ranges::find(QuestItems(), questId, &QuestDayCarnivalItem::id);
  return quest == QuestItems().end() ? nullptr : &*quest;
}

void Pack7DayCarnivalData::Setup(const std::vector<GameCarnivalPackDto>& packs) {
  listPackCarnival.clear();
  for (const GameCarnivalPackDto& pack : packs) {
    auto day = std::ranges::find(listPackCarnival, pack.day, &ListPackInDayCarnival::day);
    // Packs of days 0, 2, 0 make two groups. The iterator is taken anew from insert, as growing
    // the vector invalidates the old one.
    if (day == listPackCarnival.end()) day = listPackCarnival.insert(day, {pack.day, {}});
    day->listPack.push_back({pack.id, pack.limitTimeBuy, pack.priceType, pack.currencyType, pack.price, pack.priceFake,
                             pack.packId, pack.rewards});
  }
}

void Quest7DayCarnivalPointData::Setup(const std::vector<GameCarnivalQuestPointDto>& points) {
  listQuestPoint.clear();
  for (const GameCarnivalQuestPointDto& point : points) listQuestPoint.push_back({point.scoreRequest, point.rewards});
}

}  // namespace Varnholt
