#pragma once
#include "engine/audio/clip.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Gives a screen its own music for as long as it is open; then that of the screen below comes back.
class MusicChange : public Component {
public:
  std::vector<Ref<AudioClip>> audioClips;  // one of them, by chance, each time it begins
  Ref<AudioClip> sfx;                      // what is heard around: the sea, the wind

  Ref<AudioClip> GetMusic() const;
  Ref<AudioClip> GetSfx() const { return sfx; }

  void OnEnable() override;
  void OnDisable() override;

private:
  Routine Begin();

  FIELDS(MusicChange, audioClips, sfx)
};

}  // namespace Varnholt
