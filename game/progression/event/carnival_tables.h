/// The table "game_carnival_quest": the seven-day event. Days count from 0.
#pragma once
#include "game/data/currency_type.h"
#include "game/data/profile/carnival_quest.h"
#include "game/data/profile/shop_records.h"

namespace Varnholt {

struct GameCarnivalPackDto : UpperCaseRecord {
  int id = 0, day = 0;
  // The pack is sold out once this many are bought; with 0 it is so from the start.
  int limitTimeBuy = 0;
  PackPriceType priceType = PackPriceType::Currency;
  CurrencyType currencyType = CurrencyType::Gem;
  int price = 0, priceFake = 0;  // the second is shown beside the first
  std::string packId;
  std::vector<GameResource> rewards;
  FIELDS(GameCarnivalPackDto, id, day, limitTimeBuy, priceType, currencyType, price, priceFake, packId, rewards)
};

struct GameCarnivalQuestItemDto : UpperCaseRecord {
  int id = 0, score = 0;
  // Progress is kept by type and not by quest: at a count of 7, two quests of one type that ask
  // for 5 and 10 both read the same 7.
  int valueGet = 0;  // how often
  int day = 0;       // nobody reads it: that of the list counts
  std::vector<GameResource> rewards;
  DayCarnivalQuestType carnivalQuestType = DayCarnivalQuestType::ClearChapter;
  FIELDS(GameCarnivalQuestItemDto, id, score, valueGet, day, rewards, carnivalQuestType)
};
struct GameCarnivalQuestDayDto : UpperCaseRecord {
  int day = 0;
  std::vector<GameCarnivalQuestItemDto> quests;
  FIELDS(GameCarnivalQuestDayDto, day, quests)
};

// The catalogue keeps the order of these rows and drops the id, so a milestone is known by its
// place from then on.
struct GameCarnivalQuestPointDto : UpperCaseRecord {
  int id = 0, scoreRequest = 0;
  std::vector<GameResource> rewards;
  FIELDS(GameCarnivalQuestPointDto, id, scoreRequest, rewards)
};

// SetupData gives each of the three lists to its own catalogue. A pack and the quests of its day
// are tied by the day's number alone.
struct GameCarnivalConfig : UpperCaseRecord {
  std::vector<GameCarnivalPackDto> packs;
  std::vector<GameCarnivalQuestDayDto> questDay;
  std::vector<GameCarnivalQuestPointDto> questPoints;
  FIELDS(GameCarnivalConfig, packs, questDay, questPoints)
};

}  // namespace Varnholt
