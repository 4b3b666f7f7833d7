// Raids on the bases that come with the game.
#include "tests/drivers/fights/raids.h"

#include "engine/format/number.h"
#include "game/battle/battle_controller.h"
#include "game/buildings/base_building.h"
#include "game/combat/character/health_component.h"
#include "game/core/popups/notification_controller.h"
#include "game/heroes/base_hero_controller.h"
#include "game/home/home_ui.h"
#include "game/pvp/match_making_manager.h"
#include "tests/drivers/chapter_run.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"
#include "tests/trials/trial_island.h"

namespace Varnholt {

// A landing or a raid that takes longer ends the step with a Problem.
constexpr double longestLanding = 60, longestRaid = 900;  // seconds

/// By name, or by number from 1.
static MatchMakingResponse Opponent(const std::string& wanted) {
  // The first base that fits either way is taken, so "3" means all[2] unless an earlier base bears
  // that name.
  const std::vector<MatchMakingResponse> all = TrialOpponent::Matches();
  for (size_t i = 0; i < all.size(); ++i)
    if (all[i].defender->nickName == wanted || std::to_string(i + 1) == wanted) return all[i];
  throw Problem("content/balance/opponents.yaml has no " + wanted);
}

// Returns once the new raid is being played. `before` holds the battle that was there at the
// start: until that one is gone, IsGamePlaying could still speak of it. From the home screen it is
// empty from the start.
static void Land(Testbed& game, const std::string& base) {
  const Ref<BattleController> before = BattleController::instance;
  // EnterBattle isn't told the base, so the match data has to be set before it.
  MatchMakingManager::Instance()->SetMatchData(Opponent(base));
  MatchMakingManager::Instance()->EnterBattle();
  if (!game.RunUntil([&] { return !before && BattleController::IsGamePlaying(); }, longestLanding))
    throw Problem("the raid doesn't begin");
}

static void Raid(Testbed& game, const Step& step) { Land(game, step.texts[0]); }

// Ends the message about a raid that ran out of time: where the squad is, and which of the
// buildings that count still stand. Places are cut to whole numbers.
static std::string WhatStands() {
  const Vec3 squad = BattleController::instance->GetHeroesCenterPoint();
  std::string text = Format(", the squad at {0} {1}", {int(squad.x), int(squad.z)});
  for (const Ref<BaseBuilding>& house : BattleController::instance->buildings)
    if (house && house->isCalculateToTotalDamage && !house->IsDead())
      text += Format(", {0} at {1} {2}", {house->node->name, int(house->Position().x), int(house->Position().z)});
  return text + "\n" + WhoIsLeft();
}

// The listeners are added after the landing, to the heroes that are there at that moment; one who
// joined later would not be counted. `hurtBy` is shared with them, so it lives on for as long as a
// listener does, even when this method has returned or thrown.
RaidRun RaidRun::Play(Testbed& game, const std::string& base) {
  Land(game, base);
  auto hurtBy = std::make_shared<Map<std::string, float>>();
  for (const auto& hero : BattleController::ListHeroesAll())
    hero->characterHeath->onPlayerGetHit.Add(
        hero.Get(), [hurtBy, life = hero->MaxHP()](IDamageable* by, bool, float damage) {
          // The name is cut at the bracket, so that "Cannon(Clone)" and "Cannon" add up under one
          // key. A name without a bracket stays whole.
          const std::string name = by && by->Transform() ? by->Transform()->name : "what lies on the ground";
          (*hurtBy)[name.substr(0, name.find('('))] += damage / life;
        });
  const Ref<BattleController> battle = BattleController::instance;
  const bool hasEnded = game.Kept<ScriptedPlayer>().PlayUntil(game, BattleController::IsDecided, longestRaid);
  if (!hasEnded) throw Problem(base + ": the raid doesn't end" + WhatStands());
  // With 3 buildings down and 9 left, `fallen` is 300 / 12 = 25. The 1 keeps a base without
  // buildings that count from dividing by zero.
  RaidRun run{.isWon = !BattleController::IsGameOver(),
              .seconds = int(battle->totalTimePlay),
              .fallen = 100 * battle->GetDestroyedBuilding() /
                        std::max(battle->GetDestroyedBuilding() + battle->GetBuildingLeft(), 1),
              .hurtBy = *hurtBy,
              .diary = {}};
  // The base is looked up again, so that the diary gives its name even if the script gave a
  // number.
  run.diary = Format("{0}: {1} after {2} s, {3} % down; hurt by",
                     {Opponent(base).defender->nickName, run.isWon ? "won" : "lost", run.seconds, run.fallen});
  for (const auto& [name, lives] : run.hurtBy) run.diary += Format(" {0} {1} %", {name, int(100 * lives)});
  return run;
}

static const StepForm raidSteps[] = {
    {"raid NAME at level N", "three heroes of that level, without gear, land on that base of opponents.yaml",
     [](Testbed& game, const Step& step) {
       // The landing is made with the squad that the player has; the named heroes are asked for
       // once the battle runs.
       Raid(game, step);
       game.Do(Format("heroes arthur lunar ice_bear level {0}\nat will", {int(step.numbers[0])}));
     }},
    {"fight raid NAME", "the scripted player raids that base and tells how it went",
     [](Testbed& game, const Step& step) { std::puts(RaidRun::Play(game, step.texts[0]).diary.c_str()); }},
    {"raid NAME", "with the player's own squad; a number from 1 will do for the name", Raid},
};

static const StepForm searchSteps[] = {
    {"search for NAME", "for that player, from the home screen",
     [](Testbed&, const Step& step) { NotificationController::instance->ShowStartMatchMakingWithUser(step.texts[0]); }},
    {"search", "for an opponent, from the home screen",
     [](Testbed&, const Step&) { HomeUI::Instance()->ShowMatchMaking(); }},
};

}  // namespace Varnholt
