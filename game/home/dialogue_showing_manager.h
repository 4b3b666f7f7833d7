#pragma once
#include "engine/events/callback.h"
#include "game/core/names.h"

namespace Varnholt {

/// Tells the story before and after a battle. There is none to tell yet, so both go on at once.
class DialogueShowingManager {
public:
  static void CheckShowDialogueAtStart(Callback<> onComplete) { onComplete(); }
  static void CheckShowDialogueAtEnd(Callback<> onComplete) { onComplete(); }
};

}  // namespace Varnholt
