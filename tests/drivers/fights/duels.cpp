/*
 * Lets the scripted player fight a boss with a fixed squad of three, and prints how each fight
 * ended. A fight loads the range, waits for its battle, brings the heroes and then the boss, and
 * only then starts the clock and the watch. The watch is asked at each check of whether the fight
 * is over; it adds up damage by its source and ends the duel with a Problem when the boss stays
 * idle too long. The order matters, since the watch hooks into the heroes that are present when it
 * is made.
 */
#include "tests/drivers/fights/duels.h"

#include "engine/assets/text_asset.h"
#include "engine/format/number.h"
#include "engine/scenes/scenes.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/health_component.h"
#include "game/data/saves/core_data.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"
#include "tests/trials/dummies.h"
#include "tests/trials/hero_cheats.h"

namespace Varnholt {

constexpr double longestDuel = 400, longestRest = 15;  // seconds
constexpr const char* duellists[] = {"arthur", "lunar", "ice_bear"};

namespace {

// Serves the preparations only; the fight itself has its own limit, longestDuel.
void Await(Testbed& game, const std::function<bool()>& holds) {
  if (!game.RunUntil(holds, 60)) throw Problem("the duel doesn't begin");
}

BaseMonster* BossOf(const BattleController& battle) {
  for (const Ref<BaseMonster>& monster : battle.listMonsters)
    if (monster && monster->monsterType == MonsterType::Boss) return monster.Get();
  return nullptr;
}

/// Says by what the squad was hurt, and throws when the boss only stands there.
class Watch {
public:
  // Each handler holds its own share of the wounds map, not a pointer to the watch, so a hero that
  // is hurt after the watch is gone still writes to a live map.
  explicit Watch(BaseMonster& boss) : boss(&boss), place(boss.Position()) {
    for (const auto& hero : BattleController::ListHeroesAll())
      hero->characterHeath->onPlayerGetHit.Add(hero.Get(), [wounds = wounds](IDamageable* by, bool, float damage) {
        const auto* monster = dynamic_cast<BaseMonster*>(by);
        // The name is cut at the first bracket, so a node named Golem(Clone) counts as Golem;
        // without a bracket the whole name stays. A skill in use is added after a slash, and
        // damage from anything but a monster goes under others.
        const std::string kind = monster ? monster->node->name.substr(0, monster->node->name.find('(')) : "others";
        (*wounds)[kind + (monster && monster->skillInUse ? "/" + monster->skillInUse->skillId : "")] += damage;
      });
  }

  void Look() {
    const bool acts = boss->IsAttacking() || boss->skillInUse || boss->IsDead() || boss->IsStunned ||
                      glm::distance(boss->Position(), place) > 0.5f;
    // The place moves on only when the boss acts, so slow steps add up: three of 0.2 in one
    // direction make 0.6 and count as movement.
    if (acts) place = boss->Position(), idleSince = Time::Game();
    if (Time::Game() > idleSince + longestRest) throw Problem("the boss does nothing: " + Wounds());
  }

  // Each entry begins with a space, so callers put the text straight after a word or a colon.
  std::string Wounds() const {
    std::string text;
    for (const auto& [name, damage] : *wounds) text += Format(" {0} {1}", {name, int(damage)});
    return text;
  }

private:
  Ref<BaseMonster> boss;
  Vec3 place;
  double idleSince = Time::Game();
  std::shared_ptr<Map<std::string, float>> wounds = std::make_shared<Map<std::string, float>>();
};

}  // namespace

Duel Duel::Fight(Testbed& game, const std::string& boss, int heroLevel) {
  const Ref<BattleController> before = BattleController::instance;
  LoadScene("hero_range");
  // The old battle has to be gone first, or IsGamePlaying could still be answering for it.
  Await(game, [&] { return !before && BattleController::IsGamePlaying(); });
  CoreData::Instance()->globalData.isOffUltimateBanner = true;
  TrialSquad::SetFreeWill(false);  // all begin at the same distance
  std::vector<int> ids;
  for (const char* hero : duellists) ids.push_back(TrialSquad::IdOf(hero));
  Task<> heroes = TrialSquad::Bring(ids, heroLevel);
  Await(game, [&] { return heroes.IsDone(); });
  TrialSquad::SetFreeWill(true);
  // One foe at level 1; its strength comes from the document loaded below.
  Task<> foe = Dummies::InstanceSafe()->SendFoes("monsters/" + boss, 1, 1);
  // The end of the task isn't enough: the boss must also be in the battle's list, because the next
  // line dereferences what BossOf finds.
  Await(game, [&] { return foe.IsDone() && BossOf(*BattleController::instance); });

  const Ref<BaseMonster> opponent = BossOf(*BattleController::instance);
  opponent->LoadOverrideConfig(GetAsset<TextAsset>("bosses/" + boss));
  Watch watch(*opponent);
  const double began = Time::Game();
  // True for an empty list as well, so it relies on the squad having been brought.
  auto areAllDown = [] {
    return std::ranges::all_of(BattleController::ListHeroesAll(), [](const auto& hero) { return hero->IsDead(); });
  };
  auto isOver = [&] {
    // Look may throw from here, which ends the duel before longestDuel is up. It is skipped once
    // the boss is dead or gone, as it reads the boss.
    if (opponent && !opponent->IsDead()) watch.Look();
    return !opponent || opponent->IsDead() || areAllDown();
  };
  if (!game.Kept<ScriptedPlayer>().PlayUntil(game, isOver, longestDuel))
    throw Problem("the duel doesn't end:" + watch.Wounds());
  // If the boss and the last hero are both down at the same check, the duel counts as lost. Health
  // is cut to whole percent: 150 of 2000 gives 7, and a boss that is gone gives 0.
  return {.isWon = !areAllDown(),
          .seconds = int(Time::Game() - began),
          .bossHealthLeft = opponent ? int(100 * opponent->characterHeath->hp / opponent->characterHeath->maxHp) : 0,
          .hurtBy = watch.Wounds()};
}

static const StepForm duelStep("duels BOSS N level N",
                               "so many fights of three heroes of that level against it, as the scripted player plays",
                               [](Testbed& game, const Step& step) {
                                 int wins = 0;
                                 for (int i = 0; i < int(step.numbers[0]); ++i) {
                                   const Duel duel = Duel::Fight(game, step.texts[0], int(step.numbers[1]));
                                   wins += duel.isWon;
                                   std::printf("%s after %d s, boss at %d %%; hurt by%s\n", duel.isWon ? "won" : "lost",
                                               duel.seconds, duel.bossHealthLeft, duel.hurtBy.c_str());
                                 }
                                 std::printf("%d of %d won\n", wins, int(step.numbers[0]));
                               });

}  // namespace Varnholt
