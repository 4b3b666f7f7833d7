// Raids on the bases that come with the game.
#include "engine/format/number.h"
#include "game/battle/battle_controller.h"
#include "game/home/home_ui.h"
#include "game/pvp/match_making_manager.h"
#include "tests/drivers/testbed.h"
#include "tests/trials/trial_island.h"

namespace Varnholt {

constexpr double longestLanding = 60;  // seconds

/// By name, or by number from 1.
static MatchMakingResponse Opponent(const std::string& wanted) {
  // The first match wins, by exact name or by position: "1" is all[0]. A name is not shortened or
  // otherwise adapted.
  const std::vector<MatchMakingResponse> all = TrialOpponent::Matches();
  for (size_t i = 0; i < all.size(); ++i)
    if (all[i].defender->nickName == wanted || std::to_string(i + 1) == wanted) return all[i];
  throw Problem("content/balance/opponents.yaml has no " + wanted);
}

static void Raid(Testbed& game, const Step& step) {
  // While `before` still refers to a battle the condition below can't hold, so an earlier one that
  // is still playing is not taken for this raid.
  const Ref<BattleController> before = BattleController::instance;
  MatchMakingManager::Instance()->SetMatchData(Opponent(step.texts[0]));
  MatchMakingManager::Instance()->EnterBattle();
  if (!game.RunUntil([&] { return !before && BattleController::IsGamePlaying(); }, longestLanding))
    throw Problem("the raid doesn't begin");
}

static const StepForm raidSteps[] = {
    {"raid NAME at level N", "three heroes of that level, without gear, land on that base of opponents.yaml",
     [](Testbed& game, const Step& step) {
       // Raid returns once the battle is playing, and only then can heroes be sent ashore. With N
       // = 5 the first command becomes "heroes arthur lunar ice_bear level 5".
       Raid(game, step);
       game.Do(Format("heroes arthur lunar ice_bear level {0}\nat will", {int(step.numbers[0])}));
     }},
    {"raid NAME", "with the player's own squad; a number from 1 will do for the name", Raid},
};

static const StepForm searchStep("search", "for an opponent, from the home screen",
                                 [](Testbed&, const Step&) { HomeUI::Instance()->ShowMatchMaking(); });

}  // namespace Varnholt
