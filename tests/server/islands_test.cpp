/*
 * Puts players on islands with one thing altered and lets Ada try to raid them, which must work
 * just when the castle can be reached. The first test also follows the owner's letter from its
 * arrival to its end, once a whole island is uploaded. The second fills the store with bases that
 * have no bridge and checks whom a search without a name brings up.
 */
#include "server/raids/islands.h"

#include "tests/server/neighbours.h"

using namespace Server;

namespace {

/// The island of a neighbour, with one member as it is given here.
Value IslandWith(const char* member, const char* json) {
  Value island = Neighbours::Island();
  island.Set(member, ParseJson(json));
  return island;
}

}  // namespace

TEST_CASE_FIXTURE(Neighbours,
                  "only a base where a squad can land and reach the castle is raided, and its owner hears why") {
  // The castle of Neighbours::Island() stands at (6, 6) and its bridge at (0, -15). A row replaces
  // one member of that island, so a refusal comes from that member. The last row is the
  // counterpart: a second part at y -28 is accepted.
  struct {
    const char *name, *member, *value;
    bool canBeRaided;
  } const cases[] = {
      {"no bridge", "BridgePositions", "[]", false},
      {"a bridge out at sea", "BridgePositions", R"([{"x":0,"y":-15},{"x":0,"y":-40}])", false},
      {"a bridge beyond the sea", "BridgePositions", R"([{"x":0,"y":-15},{"x":0,"y":1e9}])", false},
      {"no land", "ModuleDatas", "[]", false},
      {"unknown land", "ModuleDatas", R"([{"Type":0,"VariantId":"castle_99"}])", false},
      {"another part's land", "ModuleDatas", R"([{"Type":0,"VariantId":"frontier_1"}])", false},
      {"land beyond the bridge", "ModuleDatas", R"([{"Type":0,"VariantId":"castle_1","Position":{"x":0,"y":9}}])",
       false},
      {"a castle in the water", "Buildings", R"([{"Id":1,"BuildingId":1,"Active":true}])", false},
      {"a castle in store", "Buildings", R"([{"Id":1,"BuildingId":1,"Position":{"x":6,"y":6}}])", false},
      {"a castle on a part that isn't there", "Buildings",
       R"([{"Id":1,"BuildingId":1,"Position":{"x":6,"y":6},"Module":2,"Active":true}])", false},
      {"two parts with a bridge between them", "ModuleDatas",
       R"([{"Type":0,"VariantId":"castle_1"},{"Type":1,"VariantId":"outskirt_1","Position":{"x":0,"y":-28}}])", true},
  };
  int number = 0;
  for (const auto& [name, member, value, canBeRaided] : cases) {
    CAPTURE(name);
    const std::string owner = "Owner " + std::to_string(++number);
    Phone phone(backend, owner);
    Settle(phone, owner.c_str(), IslandWith(member, value));
    CHECK(Start(ada, owner.c_str()).IsNull() == !canBeRaided);
    // The bool counts as 0 or 1: one letter for a base out of reach, none for the other.
    CHECK(Letters(phone).Size() == !canBeRaided);
    if (canBeRaided) continue;
    phone.Post("api/v1/game/profile/sync/partial/map", IslandWith(member, value));
    CHECK(Letters(phone).Size() == 1);  // told once
    CHECK(Letters(phone)[0]["Message"].Text() == "NOTICE_OUT_OF_REACH");
    // A whole island ends it: the raid starts and the letter is gone.
    phone.Post("api/v1/game/profile/sync/partial/map", Island());
    CHECK(Start(ada, owner.c_str())["Defender"]["NickName"].Text() == owner);
    CHECK(Letters(phone).Size() == 0);
  }
}

TEST_CASE_FIXTURE(Neighbours, "nobody can fill the searches of others with bases that can't be reached") {
  std::vector<std::unique_ptr<Phone>> throwAways;
  for (int number = 0; number < 10; ++number) {
    const std::string name = "Nobody " + std::to_string(number);
    throwAways.push_back(std::make_unique<Phone>(backend, name));
    Settle(*throwAways.back(), name.c_str(), IslandWith("BridgePositions", "[]"));
  }
  SUBCASE("today") {}
  SUBCASE("in a store from when such bases counted") {
    backend.ActAs(0, [](Call& call) {
      // Clears the mark on Ada and Bo too and lifts a negative power to 0, so the search can't
      // lean on what was stored when the bases were settled.
      call.data.Do("UPDATE players SET is_judged = 0, base_power = max(base_power, 0) WHERE is_islander = 0");
    });
  }
  for (int search = 0; search < 20; ++search) {
    const Value found = ada.Post("api/v1/game/battle/pvp/start")["Defender"]["NickName"];
    // An answer without a defender has no name to compare, so it has to fail here.
    CHECK(found.IsText());
    CHECK(!found.Text().starts_with("Nobody"));
  }
}
