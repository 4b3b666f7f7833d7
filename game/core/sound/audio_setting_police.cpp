/*
 * Sets the volume of the object's audio sources when it is enabled, so a setting changed later is
 * heard at the next enabling. A custom volume comes first; a switched-off setting gives 0.
 */
#include "game/core/sound/audio_setting_police.h"

#include "engine/audio/source.h"
#include "game/core/sound/sound_manager.h"
#include "game/data/saves/player_prefs_data.h"

namespace Varnholt {

void AudioSettingPolice::OnEnable() {
  for (AudioSource* source : node->GetAll<AudioSource>()) source->volume = Volume();
}

float AudioSettingPolice::Volume() const {
  if (isCustomVolume) return customVolume;
  if (audioEnum == AudioEnum::Sound) return PlayerPrefsData::GetSoundSetting() ? SoundManager::DEFAULT_SOUND_VOLUME : 0;
  if (audioEnum == AudioEnum::Music) return PlayerPrefsData::GetMusicSetting() ? SoundManager::DEFAULT_MUSIC_VOLUME : 0;
  return 1;
}

}  // namespace Varnholt
