/*
 * Sends tables through WriteObjectTable and ReadObjectTable and back, then gives the reader bytes
 * that no call here wrote whole: cut short, damaged at random, or put together by hand. The
 * handmade ones start from a written table with its tail cut off, so header and table class stay
 * genuine and only the last values are spelled out.
 */
#include "engine/codecs/object_table.h"

#include <doctest/doctest.h>

#include <random>

#include "engine/codecs/codecs.h"

using namespace Engine;

TEST_CASE("a table of objects comes back as it went, and damage is refused") {
  Value table{Value::Table()};
  table.Set("music", 0.5f);
  table.Set("language", "Tiếng Việt");
  table.Set("level", -3);
  table.Set("vibrates", true);
  table.Set("friend", nullptr);
  table.Set("seen", Value::List{1, "two", Value::List{3}});
  std::string bytes = WriteObjectTable(table);
  CHECK(ReadObjectTable(bytes) == table);

  // Starts as every reader of the format expects: header, then the runtime's own hash table class.
  CHECK(bytes.substr(0, 9) == std::string("\x00\x01\x00\x00\x00\xFF\xFF\xFF\xFF", 9));
  // The eight bytes between the two checked pieces are left out. Both lengths are given, as the
  // literals hold zero bytes and would otherwise end at the first.
  CHECK(bytes.substr(17, 6) == std::string("\x04\x01\x00\x00\x00\x1C", 6));

  // Each shorter beginning has to throw, the empty one too.
  for (size_t cut = 0; cut < bytes.size(); ++cut) CHECK_THROWS_AS(ReadObjectTable(bytes.substr(0, cut)), CodecError);
  // The seed is fixed, so a failure comes back on the next run. An exception other than CodecError
  // isn't caught and fails the test.
  std::mt19937 random(1);
  for (int i = 0; i < 20'000; ++i) {
    std::string damaged = bytes;
    for (int k = 0; k < 3; ++k) damaged[random() % damaged.size()] = char(random());
    try {
      ReadObjectTable(damaged);  // may read as something else, never more than that
    } catch (const CodecError&) {
    }
  }
}

TEST_CASE("an enumeration is written as an object of its class") {
  Value enums = Value::Table{{"first", Value::Table{{"Mood", 5}}}, {"second", Value::Table{{"Mood", -1}}}};
  // The class name is lost on the way: {"Mood": 5} comes back as a plain 5.
  CHECK(ReadObjectTable(WriteObjectTable(enums)) == Value(Value::Table{{"first", 5}, {"second", -1}}));
}

// The length is given because small numbers contain zero bytes, which have to stay in the text.
static std::string Number(int value) { return {reinterpret_cast<char*>(&value), 4}; }

TEST_CASE("a few lists that hold each other many times over are refused") {
  std::string table = WriteObjectTable(Value::Table{{"lists", nullptr}});
  table.resize(table.size() - 2);  // without its null and the end
  table += "\x09" + Number(100);
  // Each of the 25 lists takes 19 bytes and names the next one twice. Unfolded, the copies would
  // double at each step, to 2^25 or some 33 million from less than 500 bytes.
  for (int id = 100; id < 125; ++id)
    table += "\x10" + Number(id) + Number(2) + "\x09" + Number(id + 1) + "\x09" + Number(id + 1);
  CHECK_THROWS_AS(ReadObjectTable(table + "\x0B"), CodecError);
}

TEST_CASE("an enumeration and a list object that another writer made") {
  auto text = [](std::string_view content) { return char(content.size()) + std::string(content); };
  std::string table = WriteObjectTable(Value::Table{{"mood", nullptr}, {"ids", nullptr}});
  table.resize(table.size() - 3);  // without its two nulls and the end
  // The 9 that is declared with "Game" is named again at the end of the class "Mood". Its single
  // member holds 5, and that alone is what the reader should give.
  table += "\x0C" + Number(9) + text("Game") + "\x05" + Number(10) + text("Mood") + Number(1) + text("value__") +
           std::string("\x00\x08", 2) + Number(9) + Number(5);
  table += "\x04" + Number(11) + text("List") + Number(3) + text("_items") + text("_size") + text("_version") +
           std::string("\x07\x00\x00\x08\x08\x08", 6) + "\x09" + Number(12) + Number(2) + Number(7);
  // The array has room for four numbers but _size says 2, so 21 and 22 are read and the two zeros
  // behind them are not.
  table += "\x0F" + Number(12) + Number(4) + "\x08" + Number(21) + Number(22) + Number(0) + Number(0) + "\x0B";
  Value read = ReadObjectTable(table);
  CHECK(read["mood"] == Value(5));
  CHECK(read["ids"] == Value(Value::List{21, 22}));
}
