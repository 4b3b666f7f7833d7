/*
 * Plays sound through OpenAL on a thread of its own. The public functions turn each call into an
 * Order and queue it with the Crew, whose thread takes the queue in batches, has the Device obey
 * each order and then feeds the streams. Short recordings are decoded whole into a buffer that
 * voices share, longer ones pass through a Stream in chunks. When a device is lost the thread
 * opens another and raises a flag, after which the caller has to play everything again.
 */
#include "engine/audio/speakers.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>

#include <atomic>
#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/audio/decoder.h"
#include "engine/base/log.h"

namespace Engine::Speakers {

namespace {

using namespace std::chrono_literals;

constexpr double longestInMemory = 10;  // seconds; longer ones are decoded while they play
// Four chunks of 0.25 seconds make one second of sound at normal pitch, or half a second at pitch
// 2, against 50 ms between feedings.
constexpr int chunks = 4;               // of a stream wait for their turn
constexpr double chunkLength = 0.25;    // seconds
constexpr auto feedEvery = 50ms;
constexpr auto lookAfterDevice = 1s;

// One shape for every request; a kind leaves the fields it doesn't use at their defaults. Hush
// carries its answer in the volume, 0 for quiet. Wake only ends the thread's wait.
struct Order {
  enum Kind { Prepare, Forget, Play, Change, Stop, Hush, Wake } kind;
  int voice = 0;
  RecordingRef recording = {};
  Sound sound = {};
  double position = 0;
};

ALenum FormatOf(const Decoder& decoder) { return decoder.Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16; }

/// A long sound on its way through a few small buffers.
class Stream {
public:
  Stream(const RecordingRef& recording, double position, bool loop)
      : loop(loop), recording(recording), decoder(Decoder::Open(recording->bytes)) {
    // Counts whole frames first: 44100 a second in stereo gives 11025 frames, so 22050 samples.
    samples.resize(size_t(decoder->Rate() * chunkLength) * decoder->Channels());
    decoder->Seek(int64_t(position * decoder->Rate()));
    // Made last: if opening or seeking throws, the destructor won't run, and there are no buffers
    // yet to leak.
    alGenBuffers(chunks, buffers);
  }
  ~Stream() { alDeleteBuffers(chunks, buffers); }

  void Begin(ALuint source) {
    for (ALuint buffer : buffers) Fill(source, buffer);
  }

  /// False when it has ended.
  bool Feed(ALuint source) {
    ALint played = 0, state = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &played);
    // Each buffer that has been played is refilled and queued again behind the others; once
    // nothing is left to read, it stays out.
    for (ALuint buffer; played > 0; --played) {
      alSourceUnqueueBuffers(source, 1, &buffer);
      Fill(source, buffer);
    }
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    if (state == AL_STOPPED && !atEnd) alSourcePlay(source);  // it was fed too late
    return state != AL_STOPPED || !atEnd;
  }

  bool loop;

private:
  // Reads one chunk. A looping sound goes back to its start as often as it takes to fill it, so
  // the seam falls inside a chunk and leaves no gap. A chunk that isn't full marks the end.
  void Fill(ALuint source, ALuint buffer) {
    size_t got = atEnd ? 0 : decoder->Read(samples);
    while (loop && got < samples.size()) {
      decoder->Seek(0);
      size_t more = decoder->Read(std::span(samples).subspan(got));
      // Nothing came even from the start; without this an empty sound would loop here for ever.
      if (!more) break;
      got += more;
    }
    atEnd = got < samples.size();
    if (!got) return;
    alBufferData(buffer, FormatOf(*decoder), samples.data(), ALsizei(got * sizeof(int16_t)), decoder->Rate());
    alSourceQueueBuffers(source, 1, &buffer);
  }

  RecordingRef recording;
  std::unique_ptr<Decoder> decoder;
  std::vector<int16_t> samples;
  ALuint buffers[chunks];
  bool atEnd = false;
};

void Ignore(const char*, int, const char*, int, const char*, ...) {}

/// A computer without sound is no error, but the libraries below would fill the terminal with it.
void KeepLibrariesQuiet() {
  setenv("ALSOFT_LOGLEVEL", "0", 0);
  void* alsa = dlopen("libasound.so.2", RTLD_LAZY);
  void* setHandler = alsa ? dlsym(alsa, "snd_lib_error_set_handler") : nullptr;
  if (setHandler) reinterpret_cast<int (*)(decltype(&Ignore))>(setHandler)(&Ignore);
}

/// The device and all that it holds; used by the speakers' own thread only.
class Device {
public:
  // Without a device the context stays null, and Obey then ignores every order.
  Device() : device(alcOpenDevice(nullptr)) {
    if (!device) return;
    context = alcCreateContext(device, nullptr);
    alcMakeContextCurrent(context);
    pause = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(device, "alcDevicePauseSOFT"));
    resume = reinterpret_cast<LPALCDEVICERESUMESOFT>(alcGetProcAddress(device, "alcDeviceResumeSOFT"));
  }
  ~Device() {
    if (!device) return;
    // The order matters. Silencing detaches the buffers, which OpenAL won't delete while a source
    // holds them, and ends the streams while the context they need is still current. The context
    // in turn goes before its device.
    for (Voice& voice : voices) Silence(voice);
    for (Voice& voice : voices) alDeleteSources(voice.source ? 1 : 0, &voice.source);
    for (auto& [recording, buffer] : buffers) alDeleteBuffers(1, &buffer);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
  }

  bool IsThere() const {
    ALCint connected = context ? 1 : 0;
    if (context && alcIsExtensionPresent(device, "ALC_EXT_disconnect"))
      alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
    return connected;
  }

  void Obey(const Order& order) {
    if (!context) return;
    // Voices are made when their numbers first turn up. Growing may move them all, so the
    // reference is taken afterwards.
    if (order.voice >= int(voices.size())) voices.resize(order.voice + 1);
    Voice& voice = voices[order.voice];
    switch (order.kind) {
      case Order::Prepare:
        BufferOf(order.recording);
        break;
      case Order::Forget:
        Forget(order.recording);
        break;
      case Order::Play:
        Play(voice, order);
        break;
      case Order::Change:
        Change(voice, order.sound);
        break;
      case Order::Stop:
        Silence(voice);
        break;
      case Order::Hush:
        Hush(order.sound.volume == 0);
        break;
      case Order::Wake:
        break;
    }
    alGetError();  // a full device drops a sound, nothing more
  }

  /// True while anything has to be fed.
  bool Feed() {
    bool streaming = false;
    for (Voice& voice : voices) {
      if (!voice.stream) continue;
      if (voice.stream->Feed(voice.source))
        streaming = true;
      else
        Silence(voice);
    }
    return streaming;
  }

private:
  struct Voice {
    ALuint source = 0;
    RecordingRef playing;
    std::unique_ptr<Stream> stream;
  };

  // Gives 0 for a recording that is too long and needs a stream. Any other is decoded at its first
  // use and kept: 10 seconds of stereo at 44100 are 882000 samples, about 1.8 MB.
  ALuint BufferOf(const RecordingRef& recording) {
    if (recording->seconds > longestInMemory) return 0;
    // The lookup puts in a 0 for a new recording. If decoding throws, the 0 stays and the next
    // call tries again.
    ALuint& buffer = buffers[recording];
    if (buffer) return buffer;
    auto decoder = Decoder::Open(recording->bytes);
    std::vector<int16_t> samples(size_t(decoder->Frames()) * decoder->Channels());
    size_t got = decoder->Read(samples);
    alGenBuffers(1, &buffer);
    alBufferData(buffer, FormatOf(*decoder), samples.data(), ALsizei(got * sizeof(int16_t)), decoder->Rate());
    return buffer;
  }

  void Play(Voice& voice, const Order& order) {
    if (!voice.source) alGenSources(1, &voice.source);
    if (!voice.source) return;
    // Also empties the source: OpenAL neither changes the buffer of one that is playing nor queues
    // onto one that has a single buffer attached.
    Silence(voice);
    voice.playing = order.recording;
    if (ALuint buffer = BufferOf(order.recording)) {
      alSourcei(voice.source, AL_BUFFER, ALint(buffer));
      alSourcef(voice.source, AL_SEC_OFFSET, float(order.position));
    } else {
      voice.stream = std::make_unique<Stream>(order.recording, order.position, order.sound.loop);
      voice.stream->Begin(voice.source);
    }
    Change(voice, order.sound);
    alSourcePlay(voice.source);
  }

  void Change(Voice& voice, Sound sound) {
    if (!voice.source) return;
    alSourcef(voice.source, AL_GAIN, std::max(sound.volume, 0.0f));
    alSourcef(voice.source, AL_PITCH, std::max(sound.pitch, 0.01f));
    // A source that loops by itself would repeat its queued chunks and never report them as
    // processed, so a stream loops in Fill instead.
    alSourcei(voice.source, AL_LOOPING, sound.loop && !voice.stream);
    if (voice.stream) voice.stream->loop = sound.loop;
  }

  void Silence(Voice& voice) {
    if (!voice.source) return;
    alSourceStop(voice.source);
    // Before the stream goes, because its destructor deletes buffers that must no longer be
    // queued.
    alSourcei(voice.source, AL_BUFFER, 0);
    voice.stream.reset();
    voice.playing.reset();
  }

  // Voices that play from the buffer are silenced before it is deleted. A long recording has no
  // entry here, so its stream plays on and holds it until it ends.
  void Forget(const RecordingRef& recording) {
    auto found = buffers.find(recording);
    if (found == buffers.end()) return;
    for (Voice& voice : voices)
      if (voice.playing == recording) Silence(voice);
    alDeleteBuffers(1, &found->second);
    buffers.erase(found);
  }

  void Hush(bool quiet) {
    if (auto call = quiet ? pause : resume) call(device);
  }

  ALCdevice* device;
  ALCcontext* context = nullptr;
  LPALCDEVICEPAUSESOFT pause = nullptr;
  LPALCDEVICERESUMESOFT resume = nullptr;
  std::vector<Voice> voices;
  // The key shares ownership, so a decoded recording stays in memory until Forget or the end of
  // the device.
  std::unordered_map<RecordingRef, ALuint> buffers;
};

/// Hands orders to the thread that carries them out.
class Crew {
public:
  Crew() : thread([this] { Work(); }) {}
  ~Crew() {
    closing = true;
    // Cuts short a wait that can last a second. `closing` is set before it, so the woken thread
    // sees it and leaves its loop.
    Give({Order::Wake});
    thread.join();
  }

  void Give(Order order) {
    {
      std::lock_guard lock(mutex);
      orders.push_back(std::move(order));
    }
    news.notify_one();
  }

  std::atomic<bool> returned = false;

private:
  void Work() {
    KeepLibrariesQuiet();
    auto device = std::make_unique<Device>();
    auto looked = std::chrono::steady_clock::now();
    std::vector<Order> taken;
    // Kept because a new device starts unpaused; until the first Hush it is a Wake, which does
    // nothing.
    Order hush{Order::Wake};
    // Settled once: a game that starts without a device doesn't look for one later.
    const bool canReturn = device->IsThere();
    if (!canReturn) LogWarning("no sound device: the game is silent");
    for (bool streaming = false; !closing;) {
      WaitForOrders(taken, streaming ? std::chrono::milliseconds(feedEvery) : lookAfterDevice);
      for (const Order& order : taken) {
        if (order.kind == Order::Hush) hush = order;
        Try([&] { device->Obey(order); });
      }
      taken.clear();
      Try([&] { streaming = device->Feed(); });
      if (!canReturn || std::chrono::steady_clock::now() - looked < lookAfterDevice) continue;
      looked = std::chrono::steady_clock::now();
      if (device->IsThere()) continue;
      device.reset();  // before the new one: a thread has one device at a time
      device = std::make_unique<Device>();
      device->Obey(hush);
      returned = device->IsThere();
    }
  }

  void WaitForOrders(std::vector<Order>& taken, std::chrono::milliseconds atMost) {
    std::unique_lock lock(mutex);
    news.wait_for(lock, atMost, [&] { return !orders.empty(); });
    // Takes everything at once, so the lock isn't held while the orders are carried out. `taken`
    // has to come in empty, or its old orders would go back into the queue.
    std::swap(taken, orders);
  }

  // An exception that left the thread would end the program; here it costs one order or one
  // feeding.
  static void Try(auto&& work) {
    try {
      work();
    } catch (...) {
      LogError("while playing a sound", std::current_exception());
    }
  }

  std::mutex mutex;
  std::condition_variable news;
  std::vector<Order> orders;
  std::atomic<bool> closing = false;
  std::thread thread;  // last: it uses all of the above
};

std::unique_ptr<Crew> crew;

void Give(Order order) {
  if (crew) crew->Give(std::move(order));
}

}  // namespace

void Open() {
  if (!crew) crew = std::make_unique<Crew>();
}
void Close() { crew.reset(); }
void Hush(bool quiet) { Give({Order::Hush, 0, {}, {quiet ? 0.0f : 1.0f}}); }

void Prepare(const RecordingRef& recording) { Give({Order::Prepare, 0, recording}); }
void Forget(const RecordingRef& recording) { Give({Order::Forget, 0, recording}); }

void Play(int voice, const RecordingRef& recording, Sound sound, double position) {
  Give({Order::Play, voice, recording, sound, position});
}
void Change(int voice, Sound sound) { Give({Order::Change, voice, {}, sound}); }
void Stop(int voice) { Give({Order::Stop, voice}); }

// Reads and clears in one step, so one return isn't reported twice.
bool HaveReturned() { return crew && crew->returned.exchange(false); }

}  // namespace Engine::Speakers
