/// What the seven-day event offers, made of its table. Days count from 0.
#pragma once
#include "engine/assets/asset.h"
#include "game/progression/event/carnival_tables.h"

namespace Varnholt {

struct QuestDayCarnivalItem {
  int id = 0, day = 0;
  int valueGet = 0;  // how often
  int score = 0;     // the points that it brings
  std::vector<GameResource> resources;
  DayCarnivalQuestType carnivalQuestType = DayCarnivalQuestType::ClearChapter;
  FIELDS(QuestDayCarnivalItem, id, day, valueGet, score, resources, carnivalQuestType)
};
struct ListQuestInDayCarnival {
  int day = 0;
  std::vector<QuestDayCarnivalItem> listQuestInDayCarnival;
  FIELDS(ListQuestInDayCarnival, day, listQuestInDayCarnival)
};

class Quest7DayCarnivalData : public Asset {
public:
  std::vector<ListQuestInDayCarnival> listQuestCarnival;

  void Setup(const std::vector<GameCarnivalQuestDayDto>& questdays);
  /// Those of all days.
  const std::vector<QuestDayCarnivalItem>& QuestItems() const;
  /// None when the table no longer has it.
  const QuestDayCarnivalItem* Find(int questId) const;

private:
  FIELDS(Quest7DayCarnivalData, listQuestCarnival)
  mutable std::vector<QuestDayCarnivalItem> _flatListQuestCarnival;  // filled when it is first read
};

struct PackInDayCarnivalData {
  int id = 0, limitTimeBuy = 0;
  PackPriceType priceType = PackPriceType::Currency;
  CurrencyType currencyType = CurrencyType::Gem;
  int price = 0, priceFake = 0;
  std::string packId;
  std::vector<GameResource> listResource;
  FIELDS(PackInDayCarnivalData, id, limitTimeBuy, priceType, currencyType, price, priceFake, packId, listResource)
};
struct ListPackInDayCarnival {
  int day = 0;
  std::vector<PackInDayCarnivalData> listPack;
  FIELDS(ListPackInDayCarnival, day, listPack)
};

class Pack7DayCarnivalData : public Asset {
public:
  std::vector<ListPackInDayCarnival> listPackCarnival;  // of each day that has any
  void Setup(const std::vector<GameCarnivalPackDto>& packs);
  FIELDS(Pack7DayCarnivalData, listPackCarnival)
};

struct Quest7DayCarnivalPoint {
  int questScoreRequest = 0;
  std::vector<GameResource> listReward;
  FIELDS(Quest7DayCarnivalPoint, questScoreRequest, listReward)
};

/// The way to the big box. It begins with a point that asks and pays nothing, where the player's own points show.
class Quest7DayCarnivalPointData : public Asset {
public:
  std::vector<Quest7DayCarnivalPoint> listQuestPoint;
  void Setup(const std::vector<GameCarnivalQuestPointDto>& points);
  FIELDS(Quest7DayCarnivalPointData, listQuestPoint)
};

}  // namespace Varnholt
