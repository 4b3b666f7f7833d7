#include "game/battle/results/end_game_function.h"

#include "game/backend/http/qov_http_path_const.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/unpaid_claims.h"
#include "game/combat/character/health_component.h"
#include "game/core/files/cache_helper.h"
#include "game/data/tables/drop_configs.h"
#include "game/economy/chest_data_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt::EndGameFunction {

constexpr int allStars = 3;
constexpr const char* raidClaims = "raid ";

template <class Command>
static Command Describe(GameMatchStatus status, int star, float completePercentage,
                        const std::vector<BaseHeroController*>& heroes, const std::vector<ChestItemDropRate>& chests) {
  Command command;
  command.status = status;
  command.attackerStar = star;
  command.defenderStar = allStars - star;
  command.completePercentage = completePercentage;
  for (const BaseHeroController* hero : heroes)
    if (const Ref<HealthComponent>& health = hero->characterHeath)
      command.heroes.push_back(
          {{}, hero->id, health->GetCurrentHpPercentage(), hero->IsDead(), SerializedVector3(hero->node->Position())});
  for (const ChestItemDropRate& chest : chests) ++command.receivedChests[chest.id];
  return command;
}

static Task<std::optional<SubmitBattleResultResponse>> Submit(SubmitBattleResultCommand command) {
  co_await Qov::UnpaidClaims::Note({{ClaimOf(command.matchId), ToJson(command)}});
  co_return co_await Qov::QovApp::Instance().battleService.SubmitPvpMatch(std::move(command));
}

Task<std::optional<SubmitBattleResultResponse>> SubmitPvpResult(const Guid& mapId, GameMatchStatus status, int star,
                                                                float completePercentage,
                                                                const std::vector<BaseHeroController*>& heroes,
                                                                const std::vector<ChestItemDropRate>& chests) {
  auto command = Describe<SubmitBattleResultCommand>(status, star, completePercentage, heroes, chests);
  command.matchId = mapId;
  return Submit(std::move(command));
}

std::string ClaimOf(const Guid& matchId) { return raidClaims + TextForm<Guid>::ToText(matchId); }

/// Nobody waits for it.
Task<> PayEarlierRaids() {
  Qov::QovApp& app = Qov::QovApp::Instance();
  const std::string player = app.id;
  for (const auto& [claim, result] : Qov::UnpaidClaims::OfKind(raidClaims)) {
    const auto command = FromJson<SubmitBattleResultCommand>(result);
    co_await app.profileService.SyncDiffHeroes();  // the backend has to know who fought
    const auto answer = co_await app.httpClient.GenericRequest<SubmitBattleResultResponse>(
        Qov::QovHttpPathConst::PostEndPvp(command.matchId), Qov::MethodType::Post, command);
    if (app.id != player) co_return;
    ProcessRewardResult ready;
    if (answer.data) ready = co_await ChestDataManager::Instance()->PreprocessListReward(answer.data->rewards);
    if (app.id != player) co_return;
    const bool isSettled = answer.data ? ready.isSuccess : Qov::UnpaidClaims::IsRefused(answer);
    if (!isSettled || !Qov::UnpaidClaims::Take(claim) || !answer.data) continue;
    ChestDataManager::Instance()->HandleRewards(ready.rewards, "pvp", "pvp_late");
    CacheHelper::RemoveDataAsync(CacheHelper::CacheLeaguePlayer);
  }
}

Task<> SubmitPveResult(int level, int round, GameMatchStatus status, int star, float completePercentage,
                       const std::vector<BaseHeroController*>& heroes, const std::vector<ChestItemDropRate>& chests,
                       std::vector<GameResource> rewards) {
  auto command = Describe<SubmitPveBattleResultCommand>(status, star, completePercentage, heroes, chests);
  command.level = level;
  command.round = round;
  command.rewards = std::move(rewards);
  co_await Qov::QovApp::Instance().battleService.SubmitPveMatch(std::move(command));
}

}  // namespace Varnholt::EndGameFunction
