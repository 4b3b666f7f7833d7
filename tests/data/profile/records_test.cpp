/*
 * Checks the small records that go to and from the backend: rewards, battle requests and the setup
 * of a profile, along with their JSON and text forms. Each test builds its values by hand or from
 * a piece of JSON.
 */
#include <doctest/doctest.h>

#include "engine/data/json.h"
#include "game/data/profile/battle_records.h"
#include "game/data/profile/profile_requests.h"

using namespace Varnholt;

TEST_CASE("a reward multiplied") {
  GameResource reward = FromJson<GameResource>(R"({"itemCategory":3,"id":2,"amount":3})");
  CHECK(!reward.imageKey);
  CHECK(reward.ToString() == "Gear - 2: 3");
  // 3 * 0.5 = 1.5 is cut towards zero, to 1 and, with the sign turned, to -1.
  CHECK(reward.Multiply(0.5f).amount == 1);
  CHECK(reward.Multiply(-0.5f).amount == -1);
  reward.gear = std::make_shared<PlayerGearViewModel>();
  // The copy shares the gear pointer, so a change made through it reaches the first reward too.
  const GameResource none = reward * 0;
  CHECK(none.amount == 0);
  none.gear->level = 7;  // still the one item
  CHECK(reward.gear->level == 7);
}

TEST_CASE("an attack on a chosen player names them as text, and as a number when it is one") {
  const Guid earlier = Guid::New();
  CHECK(StartPvpWithUserCommand("12345", earlier).id == 12345);
  CHECK(StartPvpWithUserCommand(" +12 ", earlier).id == 12);
  for (const char* name : {"Brynhild7", "", " ", "+"}) CHECK(!StartPvpWithUserCommand(name, earlier).id);
  // Larger than 2,147,483,647, the most that a 32-bit int holds, so there is no id, but the text
  // is kept as the name.
  CHECK(!StartPvpWithUserCommand("12345678901", earlier).id);
  CHECK(StartPvpWithUserCommand("12345678901", earlier).nickName == "12345678901");
}

TEST_CASE("an opponent as the backend sends them") {
  const auto match = FromJson<MatchMakingResponse>(
      R"({"matchId":"0f8fad5b-d9cb-469f-a165-70867728950e","defender":{"nickName":"Ulf"},
          "defenderFormation":{"castleLevel":3,"castle":{"x":1,"variantId":"keep"}}})");
  REQUIRE(match.playerFormation);
  CHECK(match.playerFormation->themeId == 1);
  const auto modules = match.playerFormation->Modules();
  CHECK(modules[0]->variantId == "keep");
  CHECK(!modules[1]);
  CHECK(!modules[2]);
  // The formation is read from defenderFormation; the member's own name isn't a key for it.
  CHECK(!FromJson<MatchMakingResponse>(R"({"PlayerFormation":{}})").playerFormation);

  CHECK(ToJson(MatchmakingCommand()) == "{}");
  SubmitBattleResultCommand result;
  // Keys of a map become text in JSON, so 7 is read back as "7".
  result.receivedChests[7] = 2;
  CHECK(ParseJson(ToJson(result))["ReceivedChests"]["7"].Integer() == 2);
}

TEST_CASE("the request that sets up a profile") {
  const SetupProfileCommand nameless("", 2, {}, {{1, 2}}, {});
  // An empty name is turned into no name at all.
  CHECK(!nameless.nickName);
  SetupProfileCommand named = nameless;
  CHECK(named == nameless);
  CHECK(std::hash<SetupProfileCommand>()(named) == std::hash<SetupProfileCommand>()(nameless));
  named.nickName = "Ulf";
  CHECK(named != nameless);
  CHECK(named.ToString().starts_with("SetupProfileCommand { NickName = Ulf, MapType = 2, ModuleDatas = []"));
  CHECK(SaveMapBuildingsCommand().ToString() == "SaveMapBuildingsCommand { Buildings = [] }");
}
