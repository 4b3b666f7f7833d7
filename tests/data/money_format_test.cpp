/*
 * Checks the short form of money, which cuts digits off and drops a trailing zero, for whole
 * amounts and for floats.
 */
#include "game/data/money_format.h"

#include <doctest/doctest.h>

using namespace Varnholt::MoneyFormat;

TEST_CASE("money is cut down to one decimal, never rounded up") {
  for (auto [amount, text] : {std::pair{999, "999"},
                              {1000, "1k"},
                              {1099, "1k"},
                              {1234, "1.2k"},
                              {9999, "9.9k"},
                              {999'999, "999.9k"},
                              {1'000'000, "1M"},
                              {1'999'999, "1.9M"},
                              {2'147'483'647, "2.1B"},
                              {-5000, "-5000"}})
    CHECK(FormatMoney(amount, "F1") == text);
  CHECK(FormatMoney(999.5f, "F1") == "999.5");
  CHECK(FormatMoney(12.25f, "F2") == "12.25");
  CHECK(FormatMoney(12.f, "F2") == "12");
  CHECK(FormatMoney(2e15f) == "2aa");
  // Two-letter units grow by a factor of 1000, from aa at 1e15 to ah at 1e36; the float falls just
  // short of 330 and is cut.
  CHECK(FormatMoney(3.3e38f) == "329.9ah");
}
