/*
 * Compares what the markup reader and its UTF-8 helpers give with answers written out by hand.
 * PlainText is checked on whole strings, a Markup is stepped letter by letter while each letter's
 * look is spelled out, and bytes are turned into letters and back.
 */
#include "engine/text/markup.h"

#include <doctest/doctest.h>

#include "engine/text/letters.h"
#include "engine/text/text.h"

using namespace Engine;

TEST_CASE("what can be read of a text with markup") {
  struct Case {
    const char *written, *read;
  };
  for (auto [written, read] : {
           Case{"Neutral creeps will spawn in:  <color=yellow><b><size=105%>5", "Neutral creeps will spawn in:  5"},
           Case{"Destroy: 3/9 <sprite=0>", "Destroy: 3/9 "},
           Case{"<size=64><sprite name=\"lock off\"> <size=41.4>4 piece: x", " 4 piece: x"},
           Case{"one<br>two\r\nthree", "one\ntwo\nthree"},
           Case{"a </color>b</size></b>", "a b"},
           Case{"<color=\"green\">Thợ rèn</color>", "Thợ rèn"},
           // No tags: these show as they are written.
           Case{"1 < 2 > 0 <i>x</i> <color=loud>", "1 < 2 > 0 <i>x</i> <color=loud>"},
           Case{"<size=big><size=-1><", "<size=big><size=-1><"},
           Case{"", ""},
       }) {
    CAPTURE(written);
    CHECK(PlainText(written) == read);
  }
}

TEST_CASE("tags hold until they are closed, the inner ones first") {
  // The base size is 20, so 50% gives 10 even inside the 41.4, and closing it goes back to 41.4
  // rather than to 20.
  Markup markup("a<color=red>b<color=#FFC13B>c</color>d<size=41.4>e<size=50%>f</size>g</color>h<b>i", 20);
  std::string told;
  for (MarkupLetter next; markup.Next(next);) {
    told += char(next.letter);
    if (next.isColored) told += next.color.g == 0 ? "red" : "gold";
    if (next.size != 20) told += std::to_string(int(next.size));
    if (next.bold) told += "bold";
  }
  CHECK(told ==
        "abredcgolddrede"
        "red41fred10gred41h41i41bold");
}

TEST_CASE("letters come out of UTF-8 whole, and damaged bytes one by one") {
  std::string text = "aĐ鉄😀", again;
  std::vector<uint32_t> letters;
  for (size_t place = 0; place < text.size();) AddLetter(again, letters.emplace_back(TakeLetter(text, place)));
  CHECK(letters == std::vector<uint32_t>{'a', 0x110, 0x9244, 0x1F600});
  CHECK(again == text);

  // A letter cut short, an overlong zero, a surrogate, an impossible first byte: one byte is
  // passed, and the rest is read anew.
  for (std::string damaged : {"\xC3", "\xC0\x80", "\xED\xA0\x80", "\xFF\x61", "\xE9\x89"}) {
    size_t place = 0;
    CHECK(TakeLetter(damaged, place) == 0xFFFD);
    CHECK(place == 1);
  }
  // Taking off 0x20 would turn ÷ into × and is wrong for ÿ and ß, so these stand among the plain
  // letters.
  std::string small = "az÷àÿđơưạỹжёґ9ß", capital;
  for (size_t place = 0; place < small.size();) AddLetter(capital, UpperCase(TakeLetter(small, place)));
  CHECK(capital == "AZ÷ÀŸĐƠƯẠỸЖЁҐ9ß");
}
