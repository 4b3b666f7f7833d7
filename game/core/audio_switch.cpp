/*
 * Ties a toggle to the stored setting for music or for sound effects, as audioEnum says.
 */
#include "game/core/audio_switch.h"

#include "engine/ui/control.h"
#include "game/core/sound_manager.h"
#include "game/data/player_prefs_data.h"

namespace Varnholt {

void AudioSwitch::OnWake() { Get<Toggle>()->changed.Add(this, &AudioSwitch::Switch); }

void AudioSwitch::OnEnable() {
  bool isMusic = audioEnum == AudioEnum::Music;
  // Silently, so that showing the stored state doesn't call Switch and save it again.
  Get<Toggle>()->SetOnSilently(isMusic ? PlayerPrefsData::GetMusicSetting() : PlayerPrefsData::GetSoundSetting());
}

void AudioSwitch::Switch(bool isOn) {
  bool isMusic = audioEnum == AudioEnum::Music;
  isMusic ? PlayerPrefsData::SetMusicSetting(isOn) : PlayerPrefsData::SetSoundSetting(isOn);
  // The choice is stored by now, so it holds even where no sound manager exists.
  if (!SoundManager::instance) return;
  isMusic ? SoundManager::instance->TurnMusicBackground(isOn) : SoundManager::instance->TurnSfxBackground(isOn);
}

}  // namespace Varnholt
