#pragma once
#include "engine/events/callback.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// Knows which part of the story belongs to a battle. Each callback runs once: when the player has seen it, or at once
/// where there is none.
class DialogueShowingManager : public FastSingleton<DialogueShowingManager> {
public:
  static constexpr const char* DIAGLOGUE_PREFIX = "Cut_";

  /// Before the first battle.
  static void CheckShowDialogueAtStart(Callback<> onComplete);
  /// After a victory in the campaign.
  static void CheckShowDialogueAtEnd(Callback<> onComplete);

private:
  Task<> ShowAfterVictory(Callback<> onComplete);

  int delayBeforeShowEndDialog = 1000;  // milliseconds
  FIELDS(DialogueShowingManager, delayBeforeShowEndDialog)
};

}  // namespace Varnholt
