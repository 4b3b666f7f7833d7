/*
 * Chooses the part of the story from the campaign level and from whether the battle begins or has
 * been won. Where there is nothing to show, the caller's callback runs at once, so the game goes
 * on; otherwise DialogManager takes it over.
 */
#include "game/home/story/dialogue_showing_manager.h"

#include "game/battle/battle_controller.h"
#include "game/core/analytics/core_analytic.h"
#include "game/data/profile/user_profile.h"
#include "game/home/story/dialog_manager.h"

namespace Varnholt {

// Also added to the chapter to form the code of a part.
constexpr int atStart = 0, atEnd = 1;

/// None outside the campaign.
static std::optional<int> Chapter() {
  const VnUserProfile* profile = BattleController::Standing();
  if (!profile || !BattleController::IsMode(BattleMode::Campaign)) return std::nullopt;
  return profile->currentRpgLevel;
}

static void Show(int step, int chapter, Callback<> onComplete) {
  if (!DialogManager::Exists()) return onComplete();
  DialogManager::Instance()->chapter = chapter;
  // The start of chapter 0 is "Cut_0" and its end "Cut_1"; the end of chapter 3 is "Cut_4".
  DialogManager::Instance()->ShowDialog(step, DialogueShowingManager::DIAGLOGUE_PREFIX + std::to_string(chapter + step),
                                        std::move(onComplete));
}

void DialogueShowingManager::CheckShowDialogueAtStart(Callback<> onComplete) {
  // Outside the campaign Chapter() is empty, which also counts as unequal to 0.
  if (!instance || Chapter() != 0) return onComplete();
  CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_1);
  Show(atStart, 0, std::move(onComplete));
}

void DialogueShowingManager::CheckShowDialogueAtEnd(Callback<> onComplete) {
  if (!instance || !Chapter()) return onComplete();
  instance->ShowAfterVictory(std::move(onComplete));
}

Task<> DialogueShowingManager::ShowAfterVictory(Callback<> onComplete) {
  co_await Delay(delayBeforeShowEndDialog);
  // Asked again, because the battle or this object may be gone after the wait. The callback runs
  // even then.
  const std::optional<int> chapter = Chapter();
  if (!IsAlive() || !chapter) co_return onComplete();
  if (*chapter == 0) CoreAnalytic::SafeLogEvent(true, EventName::FTUE_Step_13);
  Show(atEnd, *chapter, std::move(onComplete));
}

}  // namespace Varnholt
