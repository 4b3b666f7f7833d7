/*
 * Covers both ways through JSON: into a free Value and back, and into records by way of their
 * FIELDS. Profile gathers the kinds of field that need care, such as wide integers, enumerations,
 * maps and an owned object of a derived class. ErrorOf turns a DataError into its text, so that
 * the tests can compare messages along with the place they name.
 */
#include "engine/data/json.h"

#include <doctest/doctest.h>

#include "engine/data/guid.h"
#include "engine/reflection/own.h"

using namespace Engine;

namespace {

ENUM(Rarity, None = -1, Common, Rare, Epic = 5)

struct Prize {
  int id = 0;
  std::optional<Rarity> rarity;
  FIELDS(Prize, id, rarity)
};

struct Card {
  virtual ~Card() = default;
  std::string title;
  FIELDS(Card, title)
};
struct FireCard : Card {
  float damage = 1.5f;
  FIELDS(FireCard, damage)
};

struct Profile {
  std::string name = "nobody";
  int64_t score = 0;
  uint64_t seed = 0;
  float power = 0;
  bool isNew = true;
  Rarity rank = Rarity::Common;
  std::vector<Prize> prizes;
  Map<Rarity, int> weights;
  Map<int, std::string> names;
  Vec3 place{0};
  Color color;
  Value extra;
  Own<Card> card;
  int secret = 7;
  FIELDS(Profile, name, score, seed, power, isNew, rank, prizes, weights, names, place, color, extra, card, secret)
  static void Mark(FieldMarks& marks) {
    marks.UpperCaseNames();
    marks.Name("isNew", "fresh");
    marks.Hide("secret");
  }
};

// Catches DataError only; another exception goes on to doctest and fails the test. A call that
// succeeds gives "no error", which can be compared like a message.
std::string ErrorOf(auto&& call) {
  try {
    call();
  } catch (const DataError& error) {
    return error.what();
  }
  return "no error";
}

}  // namespace

TEST_CASE("JSON without a fixed shape keeps everything") {
  // The two long integers are the largest uint64_t and the smallest int64_t. A detour through
  // double would round the first, so equal text proves that integers are kept as such.
  std::string_view text =
      R"({"z":1,"a":[true,null,-2.5,"line\n\"quote\" \u00e9"],"big":18446744073709551615,"long":-9223372036854775808,"float":0.1,"e":{}})";
  Value value = ParseJson(text);
  CHECK(value["a"][3].Text() == "line\n\"quote\" é");
  CHECK(value["big"].Text() == "18446744073709551615");
  // A missing key gives null, and looking further into null gives null again, so a chain needs no
  // checks between its steps.
  CHECK(value["nowhere"]["at"][7].IsNull());
  CHECK(
      WriteJson(value) ==
      R"({"z":1,"a":[true,null,-2.5,"line\n\"quote\" é"],"big":18446744073709551615,"long":-9223372036854775808,"float":0.1,"e":{}})");
  CHECK(ParseJson(WriteJson(value, true)) == value);
  CHECK(WriteJson(ParseJson(R"({"a":[1,{"b":[]}]})"), true) ==
        "{\n  \"a\": [\n    1,\n    {\n      \"b\": []\n    }\n  ]\n}");
}

TEST_CASE("damaged JSON is one error with its place") {
  // Column 10 is the second comma: two spaces, "a" in quotes, colon, space, 1 and the first comma
  // take up nine.
  CHECK(ErrorOf([] { ParseJson("{\n  \"a\": 1,,\n}"); }).starts_with("line 2, column 10: syntax error"));
  CHECK(ErrorOf([] { ParseJson(""); }).starts_with("line 1"));
  CHECK(ErrorOf([] { ParseJson("[1] 2"); }).starts_with("line 1"));
  // These brackets are also never closed, but the depth is reported, so reading stops at the limit
  // and not at the end of the text. The next line shows that 150 levels are still allowed.
  CHECK(ErrorOf([] { ParseJson(std::string(100000, '[')); }) == "nested too deeply");
  CHECK(ErrorOf([] { ParseJson(std::string(150, '[') + std::string(150, ']')); }) == "no error");
}

TEST_CASE("records are written with every field, in order") {
  Profile profile;
  profile.score = INT64_MAX;
  profile.seed = UINT64_MAX;
  profile.power = 0.1f;
  profile.prizes = {{1, Rarity::Epic}, {2, {}}};
  profile.weights[Rarity::Epic] = 3;
  profile.names[-4] = "four";
  profile.card = Own<Card>(std::make_unique<FireCard>());
  std::string text = ToJson(profile);
  // An enumeration is written as its number when it is a value (Epic is 5) but by its name when it
  // is a key of a map. An empty optional is written as null, not left out, and the card is wrapped
  // in the name of its real class, with the fields of its base first.
  CHECK(text ==
        R"({"Name":"nobody","Score":9223372036854775807,"Seed":18446744073709551615,"Power":0.1,"fresh":true,"Rank":0,)"
        R"("Prizes":[{"id":1,"rarity":5},{"id":2,"rarity":null}],"Weights":{"Epic":3},"Names":{"-4":"four"},)"
        R"("Place":[0,0,0],"Color":[1,1,1,1],"Extra":null,"Card":{"FireCard":{"title":"","damage":1.5}}})");
  // This works only if "FireCard" is found again by its name; a plain Card would lose its damage.
  CHECK(ToJson(FromJson<Profile>(text)) == text);
}

TEST_CASE("records are read whatever the case of their names") {
  // Mixes what is accepted: a number as text, an enumeration by name in any case, and map keys by
  // name or number, so that "0" is Common and "5" is Epic. Unknown names are passed over.
  Profile profile = FromJson<Profile>(R"({
    "NAME": "Ada", "unknown": {"deep": [1]}, "score": "12", "rank": "epic", "power": 3, "secret": 1,
    "prizes": [{"ID": 4, "Rarity": "Rare"}, {}], "weights": {"Rare": 1, "0": 2, "5": 3}, "names": {"7": null},
    "color": "#ff0000", "extra": {"any": 1}})");
  CHECK(profile.name == "Ada");
  CHECK(profile.score == 12);
  CHECK(profile.power == 3);
  // Absent from the text, so it keeps the default of the record.
  CHECK(profile.isNew);
  // The text says 1, but a hidden field isn't read.
  CHECK(profile.secret == 7);
  CHECK(profile.rank == Rarity::Epic);
  REQUIRE(profile.prizes.size() == 2);
  CHECK(profile.prizes[0].rarity == Rarity::Rare);
  CHECK(!profile.prizes[1].rarity);
  CHECK(profile.weights.Get(Rarity::Common) == 2);
  CHECK(profile.weights.Get(Rarity::Epic) == 3);
  // Null as a value still makes an entry for its key.
  CHECK(profile.names.Contains(7));
  CHECK(profile.color == Color{1, 0, 0, 1});
  CHECK(profile.extra["any"].Integer() == 1);

  // Two lists stand for a map when they fit together; else nothing changes.
  FromValue(TypeOf<Profile>(), &profile, ParseJson(R"({"weights": {"keys": [1], "values": [2, 3]}})"));
  CHECK(profile.weights.Size() == 3);
  // Lists of equal length replace the whole map: Common, which was read before, is gone, and two
  // entries remain. The call before had one key for two values and left all three.
  FromValue(TypeOf<Profile>(), &profile, ParseJson(R"({"weights": {"keys": [1, 5], "values": [20, 30]}})"));
  CHECK(profile.weights.Get(Rarity::Rare) == 20);
  CHECK(profile.weights.Size() == 2);
}

TEST_CASE("a value of another shape is an error that names its place") {
  // The place is the path from the outermost record, with list items counted from zero. 3000000000
  // would fit score but not id, which is an int and ends at 2147483647.
  struct {
    const char* text;
    const char* error;
  } cases[] = {
      {R"({"score": [1]})", "score: expected integer, found a list of 1"},
      {R"({"score": 1.5})", "score: expected integer, found \"1.5\""},
      {R"({"prizes": [{}, {"id": 3000000000}]})", "prizes[1].id: expected integer, found \"3000000000\""},
      {R"({"rank": "Golden"})", "rank: expected Rarity, found \"Golden\""},
      {R"({"weights": [1]})", "weights: expected map of integer, found a list of 1"},
      {R"({"card": {"Prize": {}}})", "card: expected Card, found Prize"},
  };
  for (auto& one : cases) {
    std::string error = ErrorOf([&] { FromJson<Profile>(one.text); });
    CHECK(error == one.error);
  }
}

TEST_CASE("ids that are like no other") {
  // Read in either case, written in lower case.
  Guid guid = FromJson<Guid>("\"0B5C3F3E-7c8a-4f0e-9d59-3b1f2c6a7e10\"");
  CHECK(ToJson(guid) == "\"0b5c3f3e-7c8a-4f0e-9d59-3b1f2c6a7e10\"");
  CHECK(ToJson(Guid()) == "\"00000000-0000-0000-0000-000000000000\"");
  CHECK(Guid::New() != Guid::New());
  // Refused are an empty text, one without its dashes, and one whose last digit isn't hexadecimal.
  for (const char* wrong : {"", "0b5c3f3e7c8a4f0e9d593b1f2c6a7e10", "0b5c3f3e-7c8a-4f0e-9d59-3b1f2c6a7e1x"})
    CHECK(ErrorOf([&] { FromValue(TypeOf<Guid>(), &guid, wrong); }).starts_with("expected Guid"));
}
