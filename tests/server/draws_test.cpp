/*
 * Opens two boxes many times through OpenGachaBox and compares the shares of the rarities with the
 * rates in the content. Two things are counted apart: the longest row without a rare piece, for
 * the guarantee, and the draws left to chance, for the shares.
 */
#include "server/content/content.h"
#include "server/net/handlers.h"
#include "tests/drivers/few_or_many.h"
#include "tests/server/test_backend.h"

using namespace Server;

/// Of a hundred thousand draws no share is more than half a percent off; of fewer it may be more.
static double AllowedPercent(int draws) { return 0.5 * std::sqrt(100'000.0 / draws); }

TEST_CASE("draws come as often as the shop says, and the guarantee never fails") {
  constexpr int atOnce = 100;
  const int draws = FewOrMany(2000, 100'000);
  TestBackend test;
  const int64_t player = Phone(test.backend).SignIn("device 1")["Id"].Integer();
  for (int box : {1, 2}) {
    CAPTURE(box);
    test.backend.ActAs(player, [&](Call& call) {
      const GameGachaRateDto& rates = *call.content.FindGacha(box);
      std::array<int, 5> counts{};
      int opened = 0, byChance = 0, sinceRare = 0;
      while (opened < draws) {
        call.now = call.now + TimeSpan::FromDays(1);  // nobody gets so much gear at once
        for (const GameResource& drawn : OpenGachaBox(call, {{}, box, atOnce}).resources) {
          const GameRarity rarity = drawn.gear->rarity;
          // With a guaranteeCount of 10, nine draws in a row may stay below the guaranteed rarity,
          // and the tenth may not.
          sinceRare = rarity >= *rates.guaranteeRarity ? 0 : sinceRare + 1;
          REQUIRE(sinceRare < rates.guaranteeCount);
          // The draw at which the guarantee is due says nothing about chance and would raise the
          // share of the better pieces.
          if (++opened % rates.guaranteeCount == 0) continue;
          ++byChance;
          ++counts[size_t(rarity)];
        }
      }
      // In the order of GameRarity, whose value is the index into counts.
      const float percents[] = {rates.commonRate, rates.rareRate, rates.epicRate, rates.legendaryRate};
      for (size_t rarity = 0; rarity < std::size(percents); ++rarity) {
        CAPTURE(rarity);
        // With 100,000 draws by chance 0.5 percent is allowed, with 2000 about 3.5.
        CHECK(std::abs(100.0 * counts[rarity] / byChance - percents[rarity]) < AllowedPercent(byChance));
      }
    });
  }
}
