#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// For scenes that start without a sign-in: reads the tables that come with the game, and plays somebody who has the
/// first hero and is signed in nowhere. No real player's progress is touched. The managers must have woken before it.
class OfflinePlayer : public Component {
public:
  void OnWake() override;

private:
  FIELDS(OfflinePlayer)
};

}  // namespace Varnholt
