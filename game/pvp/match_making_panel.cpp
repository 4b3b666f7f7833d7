#include "game/pvp/match_making_panel.h"

#include "engine/ui/label.h"
#include "game/core/scenes/scene_loader_helper.h"
#include "game/core/scenes/transition_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

void MatchMakingPanel::ShowStartMatchMakingWithUser(const std::string& searchText) {
  search = {};
  node->SetActive(true);
  panelFindingMatch->SetActive(true);
  panelFindingSuccess->SetActive(false);
  StopAllRoutines();
  StartRoutine(WaitForMatch());
  MatchMakingManager::Instance()->StartBattleWithUser(searchText, {this, &MatchMakingPanel::CancelFinding}, {}, search);
}

void MatchMakingPanel::CancelFinding() {
  search.Cancel();
  node->SetActive(false);
}

/// Stays over the old scene until the curtain has opened on the battle.
Routine MatchMakingPanel::WaitForMatch() {
  co_await Seconds(float(minSearchingTime));
  MatchMakingManager& manager = *MatchMakingManager::Instance();
  co_await Until([&] { return manager.currentResponse.has_value(); });
  panelFindingMatch->SetActive(false);
  panelFindingSuccess->SetActive(true);
  targetPlayer->SetText(manager.currentResponse->defender ? manager.currentResponse->defender->nickName : "");
  for (int left = totalTimeMatching; left > 0; --left) {
    txtTimeMatching->SetText(Localized("MATCH_STARTS_IN", {left}));
    co_await Seconds(1);
  }
  SceneLoaderHelper::LoadBattleSceneAddictive();
  co_await While([] { return TransitionFX::Instance()->isClosing; });
  node->SetActive(false);
}

}  // namespace Varnholt
