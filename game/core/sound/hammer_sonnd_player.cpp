/*
 * Starts the looping picture when enabled, then plays three strokes, each with its particles, and
 * puts the figure back.
 */
#include "game/core/sound/hammer_sonnd_player.h"

#include "game/core/sound/sound_manager.h"

namespace Varnholt {

void HammerSonndPlayer::OnEnable() { StartRoutine(Hammer()); }

Routine HammerSonndPlayer::Hammer() {
  skeleton->Play(0, "animation", true);
  float pause = delayFirstSound;
  for (auto strike :
       {&SoundManager::PlayHammerSound1, &SoundManager::PlayHammerSound2, &SoundManager::PlayHammerSound3}) {
    // Waits 0.5, 0.65 and 0.65 s by default, so the strokes fall at 0.5, 1.15 and 1.8 s.
    co_await Seconds(std::exchange(pause, intervalHammerSound));
    if (SoundManager::instance) (SoundManager::instance.Get()->*strike)();
    effect->Play();
  }
  skeleton->PutBack();
}

void HammerSonndPlayer::CancelAnim() { skeleton->PlayNothing(0); }
void HammerSonndPlayer::TestStopAnim() { skeleton->Clear(); }

}  // namespace Varnholt
