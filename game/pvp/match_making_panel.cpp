#include "game/pvp/match_making_panel.h"

namespace Varnholt {

void MatchMakingPanel::ShowStartMatchMakingWithUser(const std::string&) {
  search = {};
  node->SetActive(true);
}

void MatchMakingPanel::CancelFinding() {
  search.Cancel();
  node->SetActive(false);
}

}  // namespace Varnholt
