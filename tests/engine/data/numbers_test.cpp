/*
 * Turns texts into numbers and back; a text that isn't a number from end to end, or doesn't fit
 * the type, has to give nothing instead of a near value.
 */
#include "engine/data/numbers.h"

#include <doctest/doctest.h>

using namespace Engine;

TEST_CASE("numbers are read from whole texts, and only when they fit") {
  constexpr std::nullopt_t none = std::nullopt;
  struct Case {
    const char* text;
    std::optional<float> number;
  };
  // 1e-40 is below the normal range of float but can still be held, with fewer digits. 1e39 is
  // above the largest float, about 3.4e38, and 1e-60 would shrink to zero, so both are refused.
  for (auto [text, number] : {Case{"0.1", 0.1f},
                              {"+12", 12},
                              {"-1.5e3", -1500},
                              {".5", 0.5f},
                              {"1e-40", 1e-40f},
                              {"", none},
                              {"+", none},
                              {"++1", none},
                              {" 1", none},
                              {"1 ", none},
                              {"1,5", none},
                              {"0x10", none},
                              {"1e39", none},
                              {"-1e39", none},
                              {"1e-60", none}}) {
    CAPTURE(text);
    CHECK(TextToNumber<float>(text) == number);
  }
  CHECK(TextToNumber<double>("1e39") == 1e39);
  // The sum is slightly more than 0.3, so this holds only if enough digits are written to tell the
  // two apart.
  CHECK(TextToNumber<double>(NumberToText(0.1 + 0.2)) == 0.1 + 0.2);
  // One more than the largest int.
  CHECK(TextToNumber<int>("2147483648") == none);
}
