// What others do to the player's island, and what they leave there.
#include "engine/format/number.h"
#include "engine/graphics/camera.h"
#include "engine/input/sight.h"
#include "engine/physics/collider.h"
#include "engine/ui/pointer.h"
#include "game/core/files/cache_helper.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/home/player/show_user_profile.h"
#include "game/pvp/defence/ghost_in_map.h"
#include "server/backend.h"
#include "server/net/handlers.h"
#include "server/players/profile.h"
#include "server/raids/islands.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

constexpr int behindInterface = 5;
// Added to the call's clock between the start of the match and its result.
constexpr double minutesOfRaid = 2;

/// `tap ghost`
static const SightSource ghosts(behindInterface, [](std::vector<Sight>& sights) {
  const Camera* camera = MainCamera();
  for (const GhostInMap* ghost : FindAll<GhostInMap>()) {
    const Collider* body = ghost->Get<Collider>();
    // Without a main camera there is no place on the screen to name, so no ghost is listed; one
    // with its collider off is left out too.
    if (!camera || !body->IsEnabled()) continue;
    const Vec2 place = camera->ToScreen(body->WorldBounds().Center());
    // The last value tells whether a touch at that place would meet this ghost. A covered ghost is
    // still listed, but with false.
    sights.push_back({ghost->node, "ghost", place, MetAt(place) == ghost->node});
  }
});

// Finds the id by nickname in the backend's profiles. The content column holds JSON, so the name
// is compared in its JSON form, quotes included. Zero stands for no match and becomes a Problem,
// so callers get a real id.
static int64_t PlayerCalled(Testbed& game, const std::string& name) {
  int64_t player = 0;
  game.Backend().ActAs(0, [&](Server::Call& call) {
    player = call.data.Number("SELECT player FROM profiles WHERE member = 'NickName' AND content = ?", ToJson(name))
                 .value_or(0);
  });
  if (!player) throw Problem("nobody is called " + name);
  return player;
}

/// With all their heroes, who fall unless the island does.
static void Raided(Testbed& game, const Step& step) {
  const int64_t raided = SignedInPlayer(), raider = PlayerCalled(game, step.texts[0]);
  // Asked as the raided player and before the raider does anything, so a missing island ends the
  // step with no match begun.
  game.Backend().ActAs(raided, [](Server::Call& call) {
    if (!Server::HasBase(call, call.player)) throw Problem("the player has no island yet: tap Island first");
  });
  // The raider starts the match and hands in its result within one call, without any battle being
  // played.
  game.Backend().ActAs(raider, [&](Server::Call& call) {
    StartPvpWithUserCommand search;
    search.id = int(raided);
    const MatchMakingResponse match = Server::StartPvpWithUser(call, search);
    SubmitBattleResultCommand result;
    // 50 percent gives 0.5 and a loss; it takes 100 for a win.
    result.completePercentage = float(step.numbers[0] / 100);
    result.status = result.completePercentage < 1 ? GameMatchStatus::LOSE : GameMatchStatus::WIN;
    const bool isLost = result.status == GameMatchStatus::LOSE;
    // The heroes are set down in a slanting row: (-3, 0, -3), then (0, 0, -2), then (3, 0, -1).
    Vec3 place(-3, 0, -3);
    for (const auto& hero : Server::Profile(call.data, raider).Get(&VnUserProfile::heroes)) {
      result.heroes.push_back({{}, hero.heroId, isLost ? 0.0f : 0.5f, isLost, SerializedVector3(place)});
      place += Vec3(3, 0, 1);
    }
    // The result names its match through the call's part, so the id that the start returned has to
    // be put there before SubmitPvp.
    call.part = TextForm<Guid>::ToText(match.matchId);
    call.now = call.now + TimeSpan::FromMinutes(minutesOfRaid);
    Server::SubmitPvp(call, result);
  });
  // The raid went past the game straight to the backend, so a defence log that the game has cached
  // would lack it.
  CacheHelper::RemoveDataAsync(CacheHelper::CacheDefenseBattleLog);
}
static const StepForm raidedStep("raided by NAME to N percent",
                                 "the player's island, out of sight, by anybody at the backend", Raided);

static const StepForm logStep("open defence-log", "over the home screen", [](Testbed&, const Step&) {
  AddressableSceneManager::LoadSceneAddictive(SceneName::DefenseBattleLogsScene);
});

static const StepForm profileStep("open profile of NAME", "over the home screen, as other players see it",
                                  [](Testbed& game, const Step& step) {
                                    ShowUserProfile::Instance()->ShowProfile(PlayerCalled(game, step.texts[0]), true);
                                  });

}  // namespace Varnholt
