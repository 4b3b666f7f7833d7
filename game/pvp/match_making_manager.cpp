/*
 * Looks for an opponent, keeps the answer, and builds that opponent's island in the battle scene.
 * The ways to start a search clear the last match and hand their request to Accept, which stores a
 * match through SetMatchData and calls onComplete, or tells the player that there is none.
 * EnterBattle then loads the scene, and LoadGame builds the island from what was stored. The
 * counter searches shows a waiting search that another has taken its place.
 */
#include "game/pvp/match_making_manager.h"

#include "engine/services/failure.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/battle_scene_loader.h"
#include "game/battle/cameras/overview_camera.h"
#include "game/buildings/building_data_manager.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/saves/core_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/map/pvp_map_manager.h"
#include "game/map/ship.h"
#include "game/map/themes/theme_config.h"
#include "game/pvp/raid_ticket.h"

namespace Varnholt {

using Qov::QovApp;

constexpr int rematchPause = 1000, sceneSettles = 500, shipSetsOut = 1000;  // milliseconds

// ---- searches

static Task<std::optional<MatchMakingResponse>> LocalMatch() {
  // Made a task so that Accept can wait for it just as for an answer of the backend.
  co_return CoreData::Instance()->globalData.GetLocalMatch();
}

void MatchMakingManager::StartBattle(Callback<> onFail, Cancellation search) {
  if (CoreData::Instance()->globalData.IsUseLocalData()) return StartFtueBattle(std::move(onFail), std::move(search));
  // Has to come before Accept, which remembers the counter as this leaves it.
  ResetMatchmaking();
  isMatchMaking = true;
  Accept(QovApp::Instance().battleService.StartPvpMatch(), std::move(onFail), std::move(search));
}

void MatchMakingManager::StartFtueBattle(Callback<> onFail, Cancellation search) {
  ResetMatchmaking();
  isMatchMaking = true;
  Accept(LocalMatch(), std::move(onFail), std::move(search));
}

void MatchMakingManager::StartBattleWithUser(const std::string& text, Callback<> onFail, const Guid& revengeMatchId,
                                             Cancellation search) {
  ResetMatchmaking();
  // Asked only after the reset: a search that is cancelled from the start still ends the one
  // before, but sends no request.
  if (search.IsCancelled()) return;
  LoadingFX::ToggleIfThere(true);
  Accept(QovApp::Instance().battleService.StartPvpMatchWithUser(text, revengeMatchId), std::move(onFail),
         std::move(search));
}

void MatchMakingManager::RematchBattle(Callback<> onFail, Cancellation search) {
  ResetMatchmaking();
  LoadingFX::ToggleIfThere(true);
  // The pause runs after the match has been found, before onComplete is called.
  Accept(QovApp::Instance().battleService.StartPvpMatch(), std::move(onFail), std::move(search), rematchPause);
}

Task<> MatchMakingManager::Accept(Answer answer, Callback<> onFail, Cancellation search, int pause) {
  // The number is copied when Accept begins. If it is 4 and another search raises the counter to
  // 5, the answer to the older one is dropped without a message.
  const auto isOver = [&, number = searches] { return search.IsCancelled() || number != searches; };
  auto tellWhy = ShowMatchingErrorNotification;
  try {
    const std::optional<MatchMakingResponse> match = co_await answer;
    // An outdated answer must not overwrite what the newer search has stored.
    if (isOver()) co_return;
    if (match) SetMatchData(*match);
  } catch (const Qov::NoTicketLeft&) {
    tellWhy = RaidTicket::TellWhenNext;
  } catch (const std::exception&) {
    // A base that can't be read ends here as well, since SetMatchData is called inside the try.
    LogFailure("while an opponent was looked for", std::current_exception());
  }
  // Asked again for the searches that failed: the flag and the message belong to the newer search
  // by now.
  if (isOver()) co_return;
  isMatchMaking = false;
  if (!IsValidMatch()) {
    LoadingFX::ToggleIfThere(false);
    co_return tellWhy(std::move(onFail));
  }
  if (pause > 0) co_await Delay(pause);
  // The search may have been stopped during the pause.
  if (!isOver()) onComplete();
}

void MatchMakingManager::SetMatchData(const MatchMakingResponse& pvpMatch) {
  if (!pvpMatch.playerFormation) throw std::runtime_error("the opponent has no base");
  auto [map, buildings] = MapDataManagementService::ParseServerMapData(*pvpMatch.playerFormation);
  opponentMapData = std::move(map);
  opponentBuildingDataContainer = std::move(buildings);
  opponentThemeId = pvpMatch.defender ? pvpMatch.defender->themeId : ThemeConfig::firstTheme;
  // Stored last, so a base that throws above leaves no response behind.
  currentResponse = pvpMatch;
}

void MatchMakingManager::ResetMatchmaking() {
  // From here on, whatever search is still waiting is outdated.
  ++searches;
  currentResponse.reset();
  opponentMapData->reset();
  opponentBuildingDataContainer->reset();
}

void MatchMakingManager::StopFinding() {
  ResetMatchmaking();
  // The listeners of a stopped search would otherwise be called when a later one finds a match.
  onComplete.RemoveAll();
  isMatchMaking = false;
}

void MatchMakingManager::ShowMatchingErrorNotification(Callback<> onFail) {
  NotificationController::instance->Initialize()
      .WithTitle(Localized("MATCH_NONE"), false)
      .SetText(Localized("MATCH_NONE_NOTE"))
      .WithYesButton(Localized("OK"), std::move(onFail))
      .Show();
}

// ---- into the battle

void MatchMakingManager::StartGame(Callback<> complete) { TransitionFX::Instance()->StartFade(std::move(complete)); }

void MatchMakingManager::EnterBattle() {
  isMatchMakingBattle = false;
  // One step starts the next through its callback: the fade, then the scene, then the island.
  StartGame({this, [this] { SceneLoaderHelper::LoadBattleScene(BattleMode::Pvp, 0, {this, [this] { LoadGame(); }}); }});
}

Task<> MatchMakingManager::LoadGame() {
  // A second call does nothing while an island is being built. The flag is cleared after a failure
  // too, so the next battle can load.
  if (std::exchange(isLoadGame, true)) co_return;
  try {
    co_await BuildIsland();
  } catch (const std::exception&) {
    BattleSceneLoader::GiveUp(std::current_exception());
  }
  isLoadGame = false;
}

Task<> MatchMakingManager::BuildIsland() {
  // Both are needed below, and the scene may not have them ready yet.
  co_await Until([] { return BattleController::IsMode(BattleMode::Pvp) && PvPMapManager::Exists(); });
  co_await Delay(sceneSettles);
  const Ref<PvPMapManager> map = PvPMapManager::Instance();
  if (!map) co_return;
  const bool stands = co_await map->LoadMap(opponentMapData->value_or(MapData()),
                                            opponentBuildingDataContainer->value_or(BuildingDataContainer()),
                                            isMatchMakingBattle, true, *opponentThemeId);
  // If the map went away with its scene during loading, this ends quietly. Only a map that is
  // still there and couldn't be built is a failure.
  if (!map) co_return;
  if (!stands) throw std::runtime_error("the opponent's island can't be built");

  if (auto* view = Find<OverviewCamera>()) view->Show(*map->IslandBounds());
  TransitionFX& curtain = *TransitionFX::Instance();
  // At step 0 the curtain may not be closing yet, so it is closed here and given time before it
  // opens on the island.
  if (CoreData::Instance()->globalData.ftueStep == 0 && !curtain.isClosing) {
    curtain.StartFade();
    co_await Delay(shipSetsOut);
  }
  // The ship gets its order to move from the curtain's callback. With isMatchMakingBattle set, the
  // curtain isn't opened here.
  if (!isMatchMakingBattle) curtain.EndFade({Find<Ship>(), &Ship::MoveTo});
  co_await Delay(shipSetsOut);
  // The battle may be over after the delay.
  if (BattleController::instance) BattleController::instance->CheckLevel();
}

void MatchMakingManager::EndBattle() {
  // May be called when there is no manager, and does nothing then.
  if (Exists()) Instance()->isMatchMakingBattle = false;
}

int MatchMakingManager::GetCurrentPowerDefTeam() const {
  // Without an opponent, a base or loaded configs the power is 0.
  if (!currentResponse || !currentResponse->playerFormation || CacheGameConfigs::Get().dontLoadConfigInEditor) return 0;
  const PlayerFormation& base = *currentResponse->playerFormation;
  // Each building counts with its power at the level of the castle. One without a config adds
  // nothing, so 120, none and 80 make 200.
  int power = 0;
  for (const PlayerMapBuildingDto& building : base.buildings)
    if (auto* config = ServiceContainer::instance->GetBuildingConfigByIdAndLevel(building.buildingId, base.castleLevel))
      power += config->power;
  return power;
}

void MatchMakingManager::AddOpponentParams(CoreAnalytic::Parameters& params) {
  // Without a match the parameters stay as they came.
  if (!Exists() || !Instance()->currentResponse) return;
  const std::optional<PlayerProfileOverview>& defender = Instance()->currentResponse->defender;
  // Only a defender with role 0 counts as real; a match without a defender gives false.
  params[EventParam::is_real_player] = defender && defender->role == 0;
  params[EventParam::base_power] = Instance()->GetCurrentPowerDefTeam();
}

}  // namespace Varnholt
