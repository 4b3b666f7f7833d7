#pragma once
#include "game/core/audio_setting_police.h"

namespace Varnholt {

/// Lets the toggle that it sits on switch music or sound effects, now and for good.
class AudioSwitch : public Component {
public:
  void OnWake() override;
  void OnEnable() override;

private:
  void Switch(bool isOn);

  AudioEnum audioEnum = AudioEnum::Sound;
  FIELDS(AudioSwitch, audioEnum)
};

}  // namespace Varnholt
