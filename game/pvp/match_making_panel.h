#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// Finds an opponent, and leads to the battle against them.
class MatchMakingPanel : public Component {
public:
  /// Against the given player.
  void ShowStartMatchMakingWithUser(const std::string& searchText);
  void CancelFinding();

private:
  Routine WaitForMatch();

  Ref<Node> panelFindingMatch, panelFindingSuccess;
  Ref<Label> targetPlayer, txtTimeMatching;
  int minSearchingTime = 2, totalTimeMatching = 3;  // seconds
  FIELDS(MatchMakingPanel, panelFindingMatch, panelFindingSuccess, targetPlayer, txtTimeMatching, minSearchingTime,
         totalTimeMatching)
  METHODS(MatchMakingPanel, CancelFinding)

  Cancellation search;
};

}  // namespace Varnholt
