#pragma once
#include "game/core/sound/audio_player.h"
#include "game/core/sound/sound_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/ui/interface.h"

namespace Varnholt {

/// The sounds of the game on a new device, and a canvas.
struct TestSounds : DataFolder, TestInterface {
  TestSounds() {
    sounds = Copy(GetAsset<Node>("core/sound_manager"))->Get<SoundManager>();
    Frame(3);
  }
  AudioSource* Source(const char* name) const { return sounds->node->FindChild(name)->Get<AudioSource>(); }

  SoundManager* sounds;
};

}  // namespace Varnholt
