#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Finds an opponent, and leads to the battle against them.
class MatchMakingPanel : public Component {
public:
  /// Against the given player.
  void ShowStartMatchMakingWithUser(const std::string& searchText);
  void CancelFinding();

private:
  FIELDS(MatchMakingPanel)
  METHODS(MatchMakingPanel, CancelFinding)

  Cancellation search;
};

}  // namespace Varnholt
