/*
 * Opens a decoder once for each recording, to learn its length and to refuse what is no sound.
 */
#include "engine/audio/recording.h"

#include "engine/audio/decoder.h"

namespace Engine {

RecordingRef Recording::Of(std::span<const std::byte> packed) {
  return std::make_shared<Recording>(Recording{{}, packed, Decoder::Open(packed)->Seconds()});
}

RecordingRef Recording::Of(std::string downloaded) {
  auto recording = std::make_shared<Recording>();
  recording->own = std::move(downloaded);
  // The span points into `own`, so it is taken after the string has reached its final place.
  recording->bytes = std::as_bytes(std::span(recording->own));
  recording->seconds = Decoder::Open(recording->bytes)->Seconds();
  return recording;
}

}  // namespace Engine
