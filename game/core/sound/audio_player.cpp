/*
 * Plays sound files on a fixed set of sources from clips that were downloaded beforehand. The
 * static methods work on one shared pool, which OnWake fills with channels and Destroy empties.
 * Load enters a name, Fetch puts the clip there later, Play needs that entry, and UnLoad drops it
 * for everyone, as users aren't counted.
 */
#include "game/core/sound/audio_player.h"

#include "engine/base/log.h"
#include "engine/base/map.h"
#include "engine/reflection/static.h"
#include "engine/time/clock.h"
#include "game/core/files/path_helper.h"

namespace Varnholt {

namespace {

struct Pool {
  Map<std::string, Ref<AudioClip>> clips;              // none while one loads, and for ever when that failed
  std::unordered_map<std::string, double> quietUntil;  // the player's time; a file starts again only after that
  std::vector<Ref<AudioSource>> channels;

  AudioSource* Channel(int number) {
    // A number out of range gives none, and the callers then do nothing.
    return number >= 0 && number < int(channels.size()) ? channels[size_t(number)].Get() : nullptr;
  }
};
Static<Pool> pool;

bool IsJustStarted(const std::string& name) {
  auto found = pool->quietUntil.find(name);
  // With 0.05 s, a file started at 10.00 is refused up to and including 10.05, on whichever
  // channel.
  return found != pool->quietUntil.end() && Time::Unscaled() <= found->second;
}

std::string AddressOf(const std::string& name) { return PathHelper::StreamingURL() + name; }

}  // namespace

void AudioPlayer::OnWake() {
  // A second player gets no channels and leaves the pool alone.
  if (instance) return;
  instance = this;
  pool = Pool();
  for (int i = 0; i < numChannels; ++i) pool->channels.push_back(node->Add<AudioSource>());
}

void AudioPlayer::OnDestroy() {
  if (instance == this) Destroy();
}

void AudioPlayer::OnPause(bool paused) {
  if (instance != this) return;
  if (paused) return Pause();
  if (sound) return Resume();
  // Effects that the pause caught midway are dropped instead of going on.
  for (int i = 0; i < numChannels; ++i) Stop(i);
}

void AudioPlayer::Load(const std::string& name) {
  if (pool->clips.Contains(name) || !instance) return;
  Log("Path name: " + name + ": " + AddressOf(name));
  // The empty entry marks the name as taken: a second Load returns early, even after a failure,
  // until UnLoad removes it.
  pool->clips[name] = nullptr;
  instance->Fetch(name);
}

Task<> AudioPlayer::Fetch(std::string name) {
  try {
    AudioClip* clip = co_await AudioClip::Download(AddressOf(name));
    // The player can be destroyed during the download, and its pool emptied with it.
    if (!IsAlive()) co_return;
    clip->key = name;
    pool->clips[name] = clip;
  } catch (const std::exception& error) {
    LogError("AudioPlayer Load " + AddressOf(name) + " " + error.what());
  }
}

void AudioPlayer::UnLoad(const std::string& name) {
  if (Ref<AudioClip> clip = pool->clips.Get(name)) clip->Release();
  pool->clips.Remove(name);
}

void AudioPlayer::Play(int channel, const std::string& name, float volume, bool loop, float pitch) {
  AudioSource* source = pool->Channel(channel);
  if (!source || !pool->clips.Contains(name) || IsJustStarted(name)) return;
  source->Stop();
  source->clip = pool->clips[name];
  source->volume = volume;
  source->pitch = pitch;
  source->loop = loop;
  source->Play();
  pool->quietUntil[name] = Time::Unscaled() + instance->minInterval;
}

void AudioPlayer::Stop(int channel) {
  if (AudioSource* source = pool->Channel(channel)) source->Stop();
}

bool AudioPlayer::IsPlaying(int channel) {
  AudioSource* source = pool->Channel(channel);
  return source && source->IsPlaying();
}

void AudioPlayer::Pause() {
  for (const Ref<AudioSource>& channel : pool->channels)
    if (channel) channel->Pause();
}

void AudioPlayer::Resume() {
  for (const Ref<AudioSource>& channel : pool->channels)
    if (channel) channel->Resume();
}

void AudioPlayer::Destroy() {
  // Qualified, since the class's own Destroy hides the engine's.
  for (const Ref<AudioSource>& channel : pool->channels) Engine::Destroy(channel);
  for (const auto& [name, clip] : pool->clips)
    if (clip) clip->Release();
  pool = Pool();
}

}  // namespace Varnholt
