#pragma once
#include "engine/audio/clip.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Gives the button or toggle that it sits on its click.
class ButtonTapSound : public Component {
public:
  void SetIsOn(bool on) { isOn = on; }
  void OnStart() override;

private:
  void PlayTap();

  AssetId<AudioClip> soundName{"GEN_Menu_ButtonPositive_01.ogg"};
  bool isOn = true;
  FIELDS(ButtonTapSound, soundName, isOn)
  METHODS(ButtonTapSound, SetIsOn)
};

}  // namespace Varnholt
