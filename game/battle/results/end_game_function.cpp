/*
 * Turns the end of a battle into a command for the backend. Both kinds of battle share Describe,
 * which fills in the common part; each function then adds its own fields. A raid is only noted for
 * later, while a campaign result is sent at once and waited for.
 */
#include "game/battle/results/end_game_function.h"

#include "game/backend/qov_app.h"
#include "game/battle/results/late_pay.h"
#include "game/combat/character/health_component.h"
#include "game/data/tables/drop_configs.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt::EndGameFunction {

constexpr int allStars = 3;

template <class Command>
static Command Describe(GameMatchStatus status, int star, float completePercentage,
                        const std::vector<BaseHeroController*>& heroes, const std::vector<ChestItemDropRate>& chests) {
  Command command;
  command.status = status;
  command.attackerStar = star;
  // The two sides share three stars: an attacker with 2 leaves the defender 1. So star must lie
  // between 0 and 3.
  command.defenderStar = allStars - star;
  command.completePercentage = completePercentage;
  for (const BaseHeroController* hero : heroes)
    if (const Ref<HealthComponent>& health = hero->characterHeath)
      command.heroes.push_back(
          {{}, hero->id, health->GetCurrentHpPercentage(), hero->IsDead(), SerializedVector3(hero->node->Position())});
  // Equal chests are counted together: ids 4, 4 and 7 become two of 4 and one of 7.
  for (const ChestItemDropRate& chest : chests) ++command.receivedChests[chest.id];
  return command;
}

void SubmitPvpResult(const Guid& mapId, GameMatchStatus status, int star, float completePercentage,
                     const std::vector<BaseHeroController*>& heroes, const std::vector<ChestItemDropRate>& chests) {
  auto command = Describe<SubmitBattleResultCommand>(status, star, completePercentage, heroes, chests);
  command.matchId = mapId;
  LatePay::NoteRaid(command);
}

Task<> SubmitPveResult(int level, int round, GameMatchStatus status, int star, float completePercentage,
                       const std::vector<BaseHeroController*>& heroes, const std::vector<ChestItemDropRate>& chests,
                       std::vector<GameResource> rewards) {
  // The lists are copied into the command before the first wait, so the sending doesn't depend on
  // the caller's references.
  auto command = Describe<SubmitPveBattleResultCommand>(status, star, completePercentage, heroes, chests);
  command.level = level;
  command.round = round;
  command.rewards = std::move(rewards);
  co_await Qov::QovApp::Instance().battleService.SubmitPveMatch(std::move(command));
}

}  // namespace Varnholt::EndGameFunction
