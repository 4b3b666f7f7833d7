/*
 * Shows what a hero has learnt in training. ShowData works out the whole gain at once and gives
 * back the level reached without waiting for the animation, while a routine fills the bar once per
 * level and then calls back.
 */
#include "game/hero_management/training/training_hero_success_slot.h"

#include "engine/particles/particles.h"
#include "engine/tweens/tween.h"
#include "engine/ui/controls/bar.h"
#include "engine/ui/label.h"
#include "game/core/sound/sound_manager.h"
#include "game/hero_management/training/training_hero_manager.h"

namespace Varnholt {

constexpr float secondsALevel = 0.5f;
constexpr float pitchStep = 0.04f, highestPitch = 1.6f;  // from level to level
constexpr float jump = 1.25f, jumpSeconds = 0.2f;        // of the level that was reached

int TrainingHeroSuccessSlot::ShowData(int heroId, int slotId, const DateTime& end, std::function<void()> onShow) {
  const TrainingHeroManager& training = *TrainingHeroManager::Instance();
  // The slot must exist and still hold its start time, so this has to come before the claim, which
  // empties the slots.
  const TrainingProgress progress = training.GetProgress(training.GetSlotData(slotId)->timeStartTraining, heroId, end);
  onShowDone = std::move(onShow);
  SetDataHero(heroId);
  StartRoutine(IeShowUp(progress.startLevel, progress.LevelsGained()));
  return progress.level;
}

Routine TrainingHeroSuccessSlot::IeShowUp(int level, int count) {
  // From level 10 with 2 gained, the labels go 10 to 11, again 10 to 11 after the first fill, then
  // 11 to 12. With nothing gained both show 10, and the callback comes at once.
  ShowLevels(level, count > 0 ? level + 1 : level);
  slideProgress->SetValue(0);
  for (int step = 0; step < count; ++step) {
    slideProgress->SetValue(0);
    co_await Tween::Slide(slideProgress, 1, secondsALevel).InRealTime();
    ShowLevels(level + step, level + step + 1);
    Celebrate(step);
  }
  onShowDone();
}

void TrainingHeroSuccessSlot::Celebrate(int step) {
  particle->Play();
  // The pitch rises by 0.04 a level and stays at 1.6 from step 15, the sixteenth level, on.
  if (SoundManager::instance)
    SoundManager::instance->PlaySingleSound("SFX_Battle_LevelUp_01.ogg", SoundManager::DEFAULT_SOUND_VOLUME,
                                            std::min(1 + pitchStep * float(step), highestPitch));
  txtLevelNext->node->SetLocalScale(jump);
  Tween::Scale(txtLevelNext->node, 1, jumpSeconds).InRealTime();
}

}  // namespace Varnholt
