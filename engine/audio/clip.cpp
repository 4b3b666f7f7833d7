#include "engine/audio/clip.h"

#include "engine/assets/files.h"
#include "engine/audio/speakers.h"

namespace Engine {

void AudioClip::Release() {
  if (recording) Speakers::Forget(recording);
  recording.reset();
}

static std::optional<Bytes> FindSound(std::string_view key) {
  std::string file = std::string(key) + ".ogg";
  return PackedFile(key.starts_with("music/") ? file : "sounds/" + file);
}
static bool Exists(std::string_view key) { return FindSound(key).has_value(); }
static Asset* Open(std::string_view key) {
  auto* clip = new AudioClip;
  clip->recording = Recording::Of(*FindSound(key));
  return clip;
}
ASSET_MAKER(sounds, AudioClip, Exists, Open)
ASSET_MAKER(music, AudioClip, Exists, Open)

}  // namespace Engine
