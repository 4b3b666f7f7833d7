/*
 * Makes AudioClips by key from packed sounds and by address from the package or the web. Each way
 * ends in a Recording, which OnLoaded gives to Speakers and Release takes from them again.
 */
#include "engine/audio/clip.h"

#include "engine/assets/files.h"
#include "engine/audio/speakers.h"
#include "engine/data/json.h"
#include "engine/net/web_request.h"

namespace Engine {

constexpr std::string_view packageFolder = "!/assets/";  // as addresses of packed files name it

void AudioClip::OnLoaded() {
  if (recording) Speakers::Prepare(recording);
}

// May be called more than once, as the destructor calls it too: after the reset it does nothing.
void AudioClip::Release() {
  if (recording) Speakers::Forget(recording);
  recording.reset();
}

// ---- by key

static std::optional<Bytes> FindSound(std::string_view key) {
  std::string file(key);
  // "coin" becomes "sounds/coin.ogg" and "music/island" becomes "music/island.ogg"; a key with a
  // dot is taken as it is.
  if (file.find('.') == file.npos) file += ".ogg";
  return PackedFile(key.starts_with("music/") ? file : "sounds/" + file);
}

static bool Exists(std::string_view key) { return FindSound(key).has_value(); }
static Asset* Open(std::string_view key) {
  // Held by a unique_ptr so that the clip is freed if the recording can't be made.
  auto clip = std::make_unique<AudioClip>();
  clip->recording = Recording::Of(*FindSound(key));
  return clip.release();
}
static std::vector<std::string> Names() {
  std::vector<std::string> names;
  // Cuts off "sounds/", which has 7 letters, and the ending: "sounds/ui/tap.ogg" gives "ui/tap".
  for (const std::string& file : PackedFiles("sounds")) names.push_back(file.substr(7, file.rfind('.') - 7));
  return names;
}
ASSET_MAKER(sounds, AudioClip, Exists, Open, Names)

// Whoever wants any kind of asset names a piece by its folder too.
static std::string InMusic(std::string_view key) { return "music/" + std::string(key); }
ASSET_MAKER(
    music, AudioClip, [](std::string_view key) { return Exists(InMusic(key)); },
    [](std::string_view key) { return Open(InMusic(key)); })

// ---- by address

static Task<RecordingRef> Fetch(std::string address) {
  size_t inPackage = address.find(packageFolder);
  if (address.starts_with("jar:file:") && inPackage != address.npos) {
    co_await NextFrame();
    auto packed = FindSound(std::string_view(address).substr(inPackage + packageFolder.size()));
    if (!packed) throw DataError("there is no such file in the package");
    co_return Recording::Of(*packed);
  }
  WebRequest request(std::move(address));
  co_await request.Send();
  if (request.Result() != WebResult::Success) throw DataError(request.Error());
  co_return Recording::Of(request.Text());
}

Task<AudioClip*> AudioClip::Download(std::string address) {
  RecordingRef recording = co_await Fetch(std::move(address));
  // Made only once the recording is there, so a failed download leaves no empty clip behind.
  auto* clip = NewAsset<AudioClip>();
  clip->recording = std::move(recording);
  // The recording was set after NewAsset, so it has to be announced to Speakers here.
  clip->OnLoaded();
  co_return clip;
}

}  // namespace Engine
