/*
 * Plays its sound on a button's click or a toggle's change, whichever it finds at start. The
 * switch isOn is asked at each tap, so SetIsOn works later too.
 */
#include "game/core/sound/button_tap_sound.h"

#include "engine/ui/controls/control.h"
#include "game/core/sound/sound_manager.h"

namespace Varnholt {

void ButtonTapSound::OnStart() {
  if (auto* button = Get<Button>()) button->clicked.Add(this, &ButtonTapSound::PlayTap);
  if (auto* toggle = Get<Toggle>()) toggle->changed.Add(this, [this](bool) { PlayTap(); });
}

void ButtonTapSound::PlayTap() {
  if (isOn && SoundManager::instance) SoundManager::instance->PlaySingleSound(soundName.Key());
}

}  // namespace Varnholt
