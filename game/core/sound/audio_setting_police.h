#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(AudioEnum, Sound, Music)

/// Makes the audio sources on its object as loud as the player's settings want them, each time it becomes active.
class AudioSettingPolice : public Component {
public:
  void OnEnable() override;

private:
  float Volume() const;

  AudioEnum audioEnum = AudioEnum::Sound;
  bool isCustomVolume = false;  // then the settings don't count
  float customVolume = 0;
  FIELDS(AudioSettingPolice, audioEnum, isCustomVolume, customVolume)
};

}  // namespace Varnholt
