#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Offers three cards while the game stands, once for each pick. Its object is active for as long as it shows.
class ChooseSkillPopup : public Component {
public:
  bool isOnlyMythicCard = false;  // holds for the next showing

  void Show(int numSkill, Callback<> onComplete);
  /// One pick that no level stands behind.
  void ShowBonus();
  /// The cards lie there, and a tap on one of them would take it.
  bool IsWaitingForPick() const { return false; }

private:
  FIELDS(ChooseSkillPopup)
};

}  // namespace Varnholt
