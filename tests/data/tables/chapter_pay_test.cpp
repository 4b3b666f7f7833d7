/*
 * Compares what ChapterPay makes of a first-chapter amount with what the campaign table itself
 * pays in later chapters. The expected sums come from the same "campaigns" table that ChapterPay
 * is built from, so changed table data moves both sides. The second case covers the inputs that
 * must come back unchanged, and chapter numbers past the end.
 */
#include "game/data/tables/chapter_pay.h"

#include <doctest/doctest.h>

#include "engine/assets/text_asset.h"
#include "game/data/currency_type.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

// Adds up the win rewards of the first route only, and at(0) throws for a chapter without routes.
// Rewards are matched by id alone, whatever their item category.
static int PaidIn(const GameRPGLevelDto& chapter, CurrencyType type) {
  int paid = 0;
  for (const GamePVERoundDto& round : chapter.routes.at(0).rounds)
    for (const GameResource& reward : round.winRewards) paid += reward.id == int(type) ? reward.amount : 0;
  return paid;
}

TEST_CASE("a day's coins, souls and wood of the first chapter are a day's in every other") {
  TestLoop loop;
  const auto chapters = ReadTable<std::vector<GameRPGLevelDto>>("campaigns");
  const ChapterPay pay(chapters);
  constexpr int battles = 12;
  for (int chapter = 0; chapter < pay.Chapters(); ++chapter)
    for (CurrencyType type : {CurrencyType::Coin, CurrencyType::Soul, CurrencyType::Wood}) {
      INFO(chapter, " ", int(type));
      const GameResource day = pay.Grown({.id = int(type), .amount = battles * PaidIn(chapters[0], type)}, chapter);
      // If chapter one paid 100 and this one 150, the 1200 of twelve battles would have to grow to
      // about 1800; the five percent leaves room for rounding.
      CHECK(day.amount == doctest::Approx(battles * PaidIn(chapters[size_t(chapter)], type)).epsilon(0.05));
    }
}

TEST_CASE("what battles don't pay by the dozen is the same in all chapters, and so is everything without tables") {
  TestLoop loop;
  const ChapterPay pay(ReadTable<std::vector<GameRPGLevelDto>>("campaigns"));
  const GameResource same[] = {{.id = int(CurrencyType::Gem), .amount = 30},
                               {.id = int(CurrencyType::RandomShard), .amount = 5},
                               {.id = int(CurrencyType::Coin), .amount = 0},
                               {.itemCategory = ItemCategory::Character, .id = 1, .amount = 1}};
  for (const GameResource& one : same) CHECK(Equal(pay.Grown(one, 20), one));
  const GameResource coins{.id = int(CurrencyType::Coin), .amount = 1234};
  CHECK(Equal(pay.Grown(coins, 0), coins));
  CHECK(Equal(ChapterPay().Grown(coins, 20), coins));
  // A chapter number beyond the table counts as the last chapter.
  CHECK(pay.Grown(coins, 99).amount == pay.Grown(coins, pay.Chapters() - 1).amount);
}
