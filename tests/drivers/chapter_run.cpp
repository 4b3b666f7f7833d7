/*
 * Lets the scripted player play a chapter to its result and tells how it went. Whenever the end is
 * checked for, a Diary looks whether a stage has opened or closed: Begin empties the wounds and
 * listens to new heroes, the listeners add up damage by attacker, and End writes the stage's line.
 * The heroes' shares of the damage and the time taken follow. If the chapter doesn't end, the
 * diary and a list of who is left go into the Problem.
 */
#include "tests/drivers/chapter_run.h"

#include "engine/format/number.h"
#include "engine/time/clock.h"
#include "game/battle/battle_controller.h"
#include "game/combat/character/health_component.h"
#include "game/heroes/base_hero_controller.h"
#include "game/monsters/base_monster.h"
#include "game/monsters/skills/base_simple_monster_skill.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/stages/pve_game_state.h"
#include "game/pve/stages/spawning/base_spawn_group.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

constexpr double longestChapter = 2400;  // seconds of the player's time

namespace {

/// With the skill that it is using.
std::string NameOf(IDamageable* attacker) {
  if (!attacker || !attacker->Transform()) return "somebody who has gone";
  const std::string& name = attacker->Transform()->name;
  const auto* monster = dynamic_cast<BaseMonster*>(attacker);
  // "wolf(Clone)" becomes "wolf", or "wolf/bite" while the monster uses a skill with the id bite.
  // Without a bracket find gives npos, and substr keeps the whole name.
  return name.substr(0, name.find('(')) + (monster && monster->skillInUse ? "/" + monster->skillInUse->skillId : "");
}

/// What a stage did to the squad.
class Diary {
public:
  void Write() {
    const bool isFighting = BattleController::IsGamePlaying() && !BattleController::IsNewEndGame();
    // The exchange is reached only during a fight, so Begin runs once and not again until End has
    // closed the stage.
    if (isFighting && !std::exchange(isOpen, true)) Begin();
    if (isOpen && (BattleController::IsNewEndGame() || BattleController::IsDecided())) End();
  }
  std::string text;

private:
  void Begin() {
    // Emptied, not replaced: listeners added in earlier stages write into this same map.
    wounds->Clear();
    levelBefore = RoguelikeSystem::instance->Level();
    for (const auto& hero : BattleController::ListHeroesAll()) {
      // A second listener on the same hero would count each blow twice.
      if (std::ranges::count(watched, hero)) continue;
      watched.push_back(hero);
      // The listener holds its own share of the map, so a blow that lands after the diary is gone
      // still has somewhere to go.
      hero->characterHeath->onPlayerGetHit.Add(
          hero.Get(),
          [wounds = wounds](IDamageable* attacker, bool, float damage) { (*wounds)[NameOf(attacker)] += damage; });
    }
  }

  void End() {
    isOpen = false;
    const BattleController& battle = *BattleController::instance;
    text += Format("{0}: {1} s, level {2} to {3}, {4} kills, health",
                   {PVEDataManager::GetCurrentRPGRound().mapName, int(battle.timePlay), levelBefore,
                    RoguelikeSystem::instance->Level(), battle.KillCount()});
    for (const auto& hero : BattleController::ListHeroesAll())
      text += Format(" {0}/{1}", {int(hero->GetCurrentHp()), int(hero->MaxHP())});
    text += "; hurt by";
    for (const auto& [name, damage] : *wounds) text += Format(" {0} {1}", {name, int(damage)});
    text += "\n";
  }

  bool isOpen = false;
  int levelBefore = 0;
  std::vector<Ref<BaseHeroController>> watched;
  std::shared_ptr<Map<std::string, float>> wounds = std::make_shared<Map<std::string, float>>();
};

/// In percent, over the whole chapter.
std::string SharesOfDamage() {
  std::string text;
  // At least 1, so a chapter without damage doesn't divide by zero. Shares are cut to whole
  // percents: 2 of 3 gives 66, and the sum can stay below 100.
  const int all = std::max(PVEDataManager::GetTotalDamageDealt(), 1);
  for (const auto& hero : BattleController::ListHeroesAll())
    text += Format(" {0} {1}", {NameOf(hero.Get()), int(100.0 * PVEDataManager::GetDamageDealt(hero->id) / all)});
  return text;
}

}  // namespace

std::string WhoIsLeft() {
  std::string text;
  if (!BattleController::instance) return text;
  for (const auto& hero : BattleController::ListHeroesAll())
    if (hero) text += Format("{0} at {1} {2}\n", {hero->node->name, int(hero->Position().x), int(hero->Position().z)});
  for (const Ref<BaseMonster>& monster : BattleController::instance->listMonsters)
    if (monster) {
      const Vec3 place = monster->Position();
      text += monster->node->name;
      text += Format(" at {0} {1}, health {2}\n", {int(place.x), int(place.z), int(monster->characterHeath->hp)});
    }
  if (const PVEGameState* state = PVEGameState::Current())
    for (const Ref<BaseSpawnGroup>& group : state->SpawnGroups()) {
      if (!group) continue;
      // Groups whose monsters have all gone are passed over, which leaves those that can still
      // hold the stage up.
      if (const BaseSpawnGroup::Tally& tally = group->GetTally(); tally.gone < tally.all)
        text += group->node->Parent()->name +
                Format(": {0} of {1} have come, {2} have gone\n", {tally.come, tally.all, tally.gone});
    }
  return text;
}

ChapterRun ChapterRun::Play(Testbed& game) {
  Diary diary;
  const double began = Time::Unscaled();
  auto isOver = [&] {
    // Comes before the return because the diary has to look on each call, while the result is
    // looked for only in every eighth frame.
    diary.Write();
    return Time::FrameCount() % 8 == 0 && ScriptedPlayer::IsAtResult();
  };
  if (!game.Kept<ScriptedPlayer>().PlayUntil(game, isOver, longestChapter))
    throw Problem("the chapter doesn't end:\n" + diary.text + WhoIsLeft());
  diary.text += "dealt by" + SharesOfDamage() + "\n";
  diary.text += Format("{0} s with all that lies between\n", {int(Time::Unscaled() - began)});
  return {!BattleController::IsGameOver(), diary.text};
}

static const StepForm playChapterStep("fight chapter", "until its result; tells how each stage went",
                                      [](Testbed& game, const Step&) {
                                        const ChapterRun run = ChapterRun::Play(game);
                                        // A lost chapter is printed like a won one. The step fails
                                        // only if the chapter doesn't end.
                                        std::printf("%s%s\n", run.diary.c_str(), run.isWon ? "won" : "lost");
                                      });

}  // namespace Varnholt
