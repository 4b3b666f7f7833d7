/*
 * Declares small types with the reflection macros and checks what the engine can then tell about
 * them: fields, names, defaults, enum texts, deep copies and equality. Effect and Burn stand for a
 * base and its subclass, and Price gathers the field kinds that are harder to copy, among them a
 * list of its own type and owned objects of a base class. The last case builds type descriptions
 * from several threads together.
 */
#include "engine/reflection/type.h"

#include <doctest/doctest.h>

#include <thread>

#include "engine/reflection/own.h"

namespace Engine {

// Wild follows Angry and so is 6, while Flag is 16; the names can't be found by counting entries.
ENUM(Mood, Calm, Angry = 5, Wild, Flag = 1 << 4)

struct Effect {
  virtual ~Effect() = default;
  float seconds = 1;
  FIELDS(Effect, seconds)
};
struct Burn : Effect {
  int damage = 3;
  FIELDS(Burn, damage)
};

struct Price {
  int id = 1;
  Mood mood = Mood::Angry;
  std::vector<Price> parts;
  Map<std::string, float> prices;
  std::optional<int> limit;
  std::vector<Own<Effect>> effects;
  FIELDS(Price, id, mood, parts, prices, limit, effects)
  static void Mark(FieldMarks& marks) { marks.UpperCaseNames(); }
};

TEST_CASE("a class tells its fields, its bases' first") {
  const Type& burn = TypeOf<Burn>();
  REQUIRE(burn.fields.size() == 2);
  CHECK(burn.fields[0].name == "seconds");
  CHECK(burn.fullName == "Engine::Burn");
  CHECK(burn.DerivesFrom(TypeOf<Effect>()));
  CHECK(FindType("Burn") == &burn);
  CHECK(FindType("Engine::Burn") == &burn);
  CHECK(FindType("Varnholt::Burn") == nullptr);
  // The field is called id, but Price's Mark asks for upper case names, which changes the name in
  // JSON.
  CHECK(TypeOf<Price>().fields[0].jsonName == "Id");
  CHECK(*static_cast<const int*>(burn.FindField("damage")->In(burn.defaults)) == 3);
}

TEST_CASE("enum names both ways, unknown values as numbers") {
  const Type& mood = TypeOf<Mood>();
  CHECK(EnumToText(mood, 6) == "Wild");
  CHECK(EnumToText(mood, 16) == "Flag");
  CHECK(EnumToText(mood, 77) == "77");
}

TEST_CASE("copies are deep and equal, down to entries of subclasses") {
  Price row;
  row.parts.resize(2);
  row.prices["sword"] = 2.5f;
  row.limit = 4;
  auto burn = std::make_unique<Burn>();
  burn->damage = 9;
  row.effects.push_back(std::unique_ptr<Effect>(std::move(burn)));

  Price copy = row;
  CHECK(Equal(row, copy));
  CHECK(copy.effects[0].Get() != row.effects[0].Get());
  // The cast holds only because the copy has made a Burn again and not a bare Effect.
  static_cast<Burn&>(*copy.effects[0]).damage = 10;
  CHECK(!Equal(row, copy));
  CHECK(static_cast<Burn&>(*row.effects[0]).damage == 9);
}

// Nested<60>::Maybe is an int inside 60 optionals, so asking for its type needs a long chain of
// others that the threads have to share.
template <int depth>
struct Nested {
  using Maybe = std::optional<typename Nested<depth - 1>::Maybe>;
};
template <>
struct Nested<0> {
  using Maybe = int;
};

TEST_CASE("types can be asked for on several threads at once") {
  constexpr int depth = 60;
  std::atomic<int> complete = 0;
  std::vector<std::thread> threads;
  for (int i = 0; i < 8; ++i)
    threads.emplace_back([&] {
      const Type* type = &TypeOf<Nested<depth>::Maybe>();
      while (type->element) type = type->element;
      // Walking down the elements must end at the very same int type in each thread; a chain that
      // was seen half built would end elsewhere.
      complete += type == &TypeOf<int>();
    });
  for (std::thread& thread : threads) thread.join();
  CHECK(complete == 8);
}

}  // namespace Engine
