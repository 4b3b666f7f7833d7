/// Reads the samples of a packed sound: Ogg Vorbis or MP3, whatever its name says.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

class Decoder {
public:
  /// `bytes` must stay readable. Throws DataError when they are no sound.
  static std::unique_ptr<Decoder> Open(std::span<const std::byte> bytes);
  virtual ~Decoder() = default;

  int Rate() const { return rate; }          // frames a second
  int Channels() const { return channels; }  // 1 or 2
  int64_t Frames() const { return frames; }
  double Seconds() const { return double(frames) / rate; }

  /// Fills `samples` with the channels in turn; gives how many it got, fewer only at the end.
  size_t Read(std::span<int16_t> samples);
  virtual void Seek(int64_t frame) = 0;

protected:
  virtual size_t ReadSome(std::span<int16_t> samples) = 0;

  int rate = 0, channels = 0;
  int64_t frames = 0;
};

}  // namespace Engine
