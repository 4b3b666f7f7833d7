/*
 * Lays out short texts and compares what stands on each line, where it stands and how large it is.
 * Lay makes a layout from text, style and room, and Shown turns its glyphs back into a string with
 * marks between lines. The widths come from PreferredSize rather than from fixed numbers, so the
 * cases ask for "just enough" or "one too few" without knowing the font. Later cases cover
 * accents, missing fonts and pictures inside a text.
 */
#include <doctest/doctest.h>

#include "engine/base/log.h"
#include "engine/text/letters.h"
#include "engine/text/text.h"
#include "tests/engine/expected_errors.h"

using namespace Engine;

/// The letters in the order in which they stand, with a | between lines.
static std::string Shown(const TextLayout& layout) {
  std::string shown;
  float line = 0;
  for (const TextGlyph& glyph : layout.Glyphs()) {
    // A new line is known by its pen standing more than 1 lower than that of the glyph before; y
    // grows upwards.
    if (!shown.empty() && glyph.pen.y < line - 1) shown += '|';
    line = glyph.pen.y;
    // Pictures have the letter 0 and leave no trace in the string.
    if (glyph.letter) AddLetter(shown, glyph.letter);
  }
  return shown;
}

static TextLayout Lay(std::string_view text, const TextStyle& style, Vec2 room) {
  TextLayout layout;
  layout.Set(text, style, room);
  return layout;
}

TEST_CASE("lines end at words, and a word that is too long is cut") {
  TextStyle style{.size = 20};
  auto widthOf = [&](const char* text) { return PreferredSize(text, style).x; };
  struct Case {
    const char* text;
    float width;
    const char* lines;
  };
  // The space at a line's end stays on that line but takes no room: "one two " fits the width of
  // "one two". One less and "two" moves down. A word is cut only when it is wider than the whole
  // line, and a sign that belongs to its neighbour, such as a closing quote, isn't parted from it.
  for (auto [text, width, lines] : {
           Case{"one two three", widthOf("one two"), "one two |three"},
           Case{"one two three", widthOf("one two") - 1, "one |two |three"},
           Case{"one\ntwo<br><br>three", 500, "one|two|three"},
           Case{"unbreakable", widthOf("unbr") + 1, "unbr|eaka|ble"},
           Case{"well-known", widthOf("well-kno"), "well-|known"},
           Case{"鉄の剣、盾", widthOf("鉄の剣"), "鉄の|剣、盾"},  // a comma begins no line
           Case{"un \u00ab chat \u00bb !", widthOf("un \u00ab chat \u00bb"), "un |\u00ab chat \u00bb !"},
           Case{"  indented", 500, "  indented"},
           Case{"Ann שלום ג'ון 5", 500, "Ann ןו'ג םולש 5"},  // read from the right
           Case{"", 100, ""},
       }) {
    CAPTURE(text);
    CHECK(Shown(Lay(text, style, {width, 400})) == lines);
  }
  style.wrap = false;
  CHECK(Shown(Lay("one two three", style, {10, 400})) == "one two three");
}

TEST_CASE("a text that is larger than its room shows, is cut, ends in dots, or shrinks") {
  TextStyle style{.size = 20, .wrap = false};
  // One less than the text needs, so that each way of handling the overflow has something to do.
  Vec2 room = PreferredSize("Captain Arthur", style) - Vec2(1, 0);
  CHECK(Shown(Lay("Captain Arthur", style, room)) == "Captain Arthur");
  style.overflow = Overflow::Cut;
  CHECK(Shown(Lay("Captain Arthur", style, room)) == "Captain Arthu");
  style.overflow = Overflow::Dots;
  TextLayout dotted = Lay("Captain Arthur", style, room);
  CHECK(Shown(dotted) == "Captain Arth…");
  CHECK(dotted.IsCut());
  CHECK(dotted.Box().size.x <= room.x);
  // Only the line that is too long ends in dots; the next one is left as it is.
  CHECK(Shown(Lay("Captain Arthur\nx", style, {room.x, 100})) == "Captain Arth…|x");

  style.wrap = true;
  // The room is one line high, so the second line falls away and the first gets the dots although
  // it would fit by itself.
  CHECK(Shown(Lay("first line\nsecond", style, {200, room.y})) == "first line…");
  CHECK_FALSE(Lay("first line", style, {200, room.y}).IsCut());

  // Allows the text to shrink from 20 down to 5. It is tried before cutting, so the whole text
  // shows, on two lines in a room that held one.
  style.smallest = 5;
  TextLayout shrunk = Lay("Captain Arthur and his long name", style, room);
  CHECK(Shown(shrunk) == "Captain Arthur and his long |name");
  CHECK(shrunk.Size() < 10);
  CHECK(shrunk.Size() > 5);
  CHECK(shrunk.Box().size.x <= room.x + 0.1f);
  // A text that fits keeps its full size.
  CHECK(Lay("Hi", style, room).Size() == 20);
}

TEST_CASE("a text stands where its style says, whatever its room") {
  TextStyle style{.size = 20, .alignX = AlignX::Right, .alignY = AlignY::Top};
  Vec2 size = PreferredSize("To", style);
  TextLayout layout = Lay("To", style, {300, 100});
  CHECK(layout.Box().Max().x == doctest::Approx(300));
  CHECK(layout.Box().Max().y == doctest::Approx(100));
  CHECK(layout.Glyphs()[0].pen.x == doctest::Approx(300 - size.x));

  style.alignX = AlignX::Center;
  style.alignY = AlignY::Middle;
  layout = Lay("H", style, {300, 100});
  CHECK(layout.Box().Center().x == doctest::Approx(150));
  // The pen stands half of 0.705 * 20 below the middle: 50 - 7.05 = 42.95.
  CHECK(layout.Glyphs()[0].pen.y == doctest::Approx(50 - 0.705f * 20 / 2).epsilon(0.01));

  // Letters move together where they fit into each other.
  auto widthOf = [&](const char* text) { return PreferredSize(text, style).x; };
  CHECK(widthOf("AV") < widthOf("A") + widthOf("V") - 0.5f);
  CHECK(widthOf("HH") == doctest::Approx(2 * widthOf("H")));
  style.lineSpacing = 1.5f;
  // The spacing counts for both lines: 2 * 1.5 is the height of three plain ones.
  CHECK(PreferredSize("a\nb", style).y == doctest::Approx(size.y * 3));
}

TEST_CASE("what a player types shows as it is, tags too") {
  TextStyle style;
  CHECK(Shown(Lay("<b>o", style, Vec2(500))) == "o");
  style.markup = false;
  CHECK(Shown(Lay("<b>o", style, Vec2(500))) == "<b>o");
}

TEST_CASE("accents that come by themselves join their letter") {
  TextStyle style;
  // The e is followed by two separate accents, and both have to end up on it.
  TextLayout joined = Lay("Te\xCC\x82\xCC\x81t", style, {300, 100});
  CHECK(Shown(joined) == "Tết");
  style.upperCase = true;
  // Upper case reaches letters beyond ASCII, and the tag in between neither shows nor stops it.
  CHECK(Shown(Lay("Đảo <b>mây</b>", style, {300, 100})) == "ĐẢO MÂY");
}

TEST_CASE("a layout is done again only when something changed") {
  TextLayout layout;
  TextStyle style;
  CHECK(layout.Set("Ready", style, {200, 50}));
  CHECK_FALSE(layout.Set("Ready", style, {200, 50}));
  style.size = 40;
  CHECK(layout.Set("Ready", style, {200, 50}));
  CHECK(layout.Set("Ready!", style, {200, 50}));
  CHECK(layout.Set("Ready!", style, {201, 50}));
  Font::SetDefault(&GetAsset<Font>("chinese"));
  // The arguments are the same as before, but the default font is part of what the layout depends
  // on.
  CHECK(layout.Set("Ready!", style, {201, 50}));
  // The default is shared by all texts, so it is put back for the cases that follow.
  Font::SetDefault(nullptr);
}

TEST_CASE("fonts that can't be read are named, and the text takes room without them") {
  ExpectError("there is no font fonts/missing.ttf");
  ExpectError("opening the font icons/plus.png");
  struct Listener : LogListener {
    void Hear(LogLevel, std::string_view message) override { heard += message; }
    std::string heard;
  } listener;
  Font broken;
  broken.files = {"fonts/missing.ttf", "icons/plus.png"};
  TextStyle style{.font = Ref<Font>(&broken)};
  TextLayout layout = Lay("Hello\nworld", style, {100, 100});
  // Lines are counted and room is taken even though neither of the two files gives a letter.
  CHECK(layout.LineCount() == 2);
  CHECK(listener.heard.find("fonts/missing.ttf") != std::string::npos);
  CHECK(listener.heard.find("icons/plus.png: it is damaged") != std::string::npos);
}

TEST_CASE("pictures stand in a text by number, by name or by their own key") {
  TextLayout layout = Lay("1/3 <sprite=0> <sprite name=\"lock off\"><sprite name=\"gem\">", TextStyle(), {500, 100});
  REQUIRE(layout.Pictures().size() == 3);
  // "lock off" is the name of a picture whose key is "lock", while "gem" is found by the key
  // itself.
  CHECK(layout.Pictures()[1]->key == "lock");
  CHECK(layout.Pictures()[2]->key == "gem");
  CHECK(layout.Glyphs().back().letter == 0);
  CHECK(layout.Glyphs().back().width > 30);
}

TEST_CASE("a picture that isn't there leaves its text whole, and a zero in a player's name is none") {
  ExpectError("there is no Sprite \"nowhere\"");
  // Put together piece by piece because a plain literal would end at the zero.
  const TextLayout layout = Lay(std::string("a<sprite=nowhere>b") + '\0' + 'c', TextStyle(), {500, 100});
  // The letters a, b and c and the place of the missing picture; the zero makes no glyph, and the
  // c after it isn't lost.
  REQUIRE(layout.Glyphs().size() == 4);
  CHECK(layout.Glyphs()[1].letter == 0);
  CHECK(layout.Pictures().size() == 1);
}
