/*
 * Gives a test two signed-in players, Ada and Bo, whose bases can be raided, and short calls for
 * what they do. A raid goes from Start(), whose answer carries the MatchId, to Submit() with a
 * result such as won or lost; Standing() and Letters() then show what came of it. A further player
 * goes through Settle() before Start() names them.
 */
#pragma once
#include "tests/server/test_backend.h"

namespace Server {

/// Two players with a base each.
struct Neighbours : TestBackend {
  Phone ada{backend, "device 1"}, bo{backend, "device 2"};
  Neighbours() { Settle(ada, "Ada"), Settle(bo, "Bo"); }
  void SignIn() { ada.SignIn("device 1"), bo.SignIn("device 2"); }

  /// A castle on its green, and a bridge where ships land.
  static Value Island() {
    return ParseJson(R"({"MapType":1,"ModuleDatas":[{"Type":0,"VariantId":"castle_1"},{"Type":1}],
      "BridgePositions":[{"x":0,"y":-15}],
      "Buildings":[{"Id":1,"BuildingId":1,"Position":{"x":6,"y":6},"Active":true},
                   {"Id":2,"BuildingId":2,"Active":false}]})");
  }
  static void Settle(Phone& phone, const char* name, Value island = Island()) {
    island.Set("NickName", name);
    CHECK(phone.Post("api/v2/game/profile/initialize", island)["Initialized"].Bool());
  }
  static Value Start(Phone& phone, const char* name, const Value& revenge = nullptr) {
    return phone.Post("api/v1/game/battle/pvp/start/user-specific",
                      Value::Table{{"NickName", name}, {"RevengeMatchId", revenge}});
  }
  /// After a fight that was long enough, on a day with tickets left.
  Value Submit(Phone& phone, const Value& match, const char* result) {
    // Resets the start of the raids and the day's count of the players in the whole store, so a
    // test can fight hundreds of raids in a row; SubmitAtOnce() leaves both as they are.
    backend.ActAs(0,
                  [](Call& call) { call.data.Run("UPDATE raids SET begun = 0; UPDATE players SET raids_today = 0"); });
    return SubmitAtOnce(phone, match, result);
  }
  static Value SubmitAtOnce(Phone& phone, const Value& match, const char* result) {
    Value command = ParseJson(result);
    command.Set("MatchId", match["MatchId"]);
    return phone.Post("api/v3/game/battle/pvp/" + match["MatchId"].Text() + "/submit", command);
  }
  static Value Standing(Phone& phone) { return phone.Get("api/v1/game/leagues/active/self")["CurrentPlayer"]; }
  /// As they come with a sign-in.
  static Value Letters(Phone& phone) {
    // This route takes the player over from another phone; Phone::Profile() doesn't.
    return phone.Get("api/v2/game/profile/all")["NoticeBoard"]["PlayerNoticeBoards"];
  }
};

constexpr const char* won =
    R"({"Status":1,"CompletePercentage":0.8,"Heroes":[{"HeroId":1,"Dead":true,"Position":{"x":1,"y":0,"z":2}}]})";
constexpr const char* lost = R"({"Status":2,"CompletePercentage":0.25,"Heroes":[]})";

}  // namespace Server
