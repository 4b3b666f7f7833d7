/*
 * Plays sounds by name on a ring of 64 voices. A name is looked up among the clips used before, or
 * loaded, and its recording goes to the next voice in the ring. The number given back is that
 * voice's index, by which it can be stopped or asked about.
 */
#include "engine/audio/sounds.h"

#include "engine/audio/clip.h"
#include "engine/audio/voice.h"
#include "engine/base/log.h"
#include "engine/reflection/static.h"

namespace Engine {

class Channels {
public:
  int Play(std::string_view name, float volume, float pitch) {
    int channel = next;
    // After channel 63 comes 0 again, so the 65th sound cuts the first.
    next = (next + 1) % int(voices.size());
    AudioClip* clip = Find(name);
    Voice& voice = voices[size_t(channel)];
    voice.volume = volume;
    voice.pitch = pitch;
    // Null stops the voice, so the number given back is valid even when the clip is missing.
    voice.Play(clip ? clip->recording : nullptr);
    return channel;
  }
  Voice& operator[](int channel) { return voices.at(size_t(channel)); }

private:
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };

  AudioClip* Find(std::string_view name) {
    auto known = clips.find(name);
    // A failed load gets an entry too, so an unknown name is logged the first time only.
    if (known == clips.end()) known = clips.emplace(name, Load(name)).first;
    return known->second.Get();
  }
  static AudioClip* Load(std::string_view name) try { return &GetAsset<AudioClip>(name); } catch (...) {
    LogError("while playing a sound", std::current_exception());
    return nullptr;
  }

  std::unordered_map<std::string, Ref<AudioClip>, Hash, std::equal_to<>> clips;  // kept for the next time
  std::array<Voice, 64> voices;
  int next = 0;
};
static Static<Channels> channels;

int PlaySound(std::string_view name, float volume, float pitch) { return channels->Play(name, volume, pitch); }
void StopSound(int channel) { (*channels)[channel].Stop(); }
bool IsSoundPlaying(int channel) { return (*channels)[channel].IsPlaying(); }

}  // namespace Engine
