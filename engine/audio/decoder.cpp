/*
 * Decodes Ogg Vorbis and MP3 from memory into 16-bit samples, those of the channels taking turns.
 * Open picks the decoder by the first bytes, and its constructor finds out rate, channels and
 * frames; Read then collects the pieces the library delivers. Both libraries keep the address of
 * the Reader inside the decoder, so a decoder must stay where it was made, and the bytes must
 * outlive it.
 */
#include "engine/audio/decoder.h"

#include <mpg123.h>
#include <vorbis/vorbisfile.h>

#include "engine/data/json.h"

namespace Engine {

namespace {

/// A file in memory, for libraries that want to read and seek.
struct Reader {
  std::span<const std::byte> bytes;
  size_t place = 0;

  size_t Read(void* to, size_t count) {
    // At the end this gives 0, which the libraries take as the end of the file. The subtraction
    // can't wrap, because Seek never goes past the end.
    count = std::min(count, bytes.size() - place);
    std::memcpy(to, bytes.data() + place, count);
    place += count;
    return count;
  }
  int64_t Seek(int64_t offset, int from) {
    // From the end, offsets are negative: -128 in a file of 1000 bytes leads to 872. A target
    // outside the file gives -1 and leaves the place as it was.
    int64_t target = offset + (from == SEEK_SET ? 0 : int64_t(from == SEEK_CUR ? place : bytes.size()));
    if (target < 0 || target > int64_t(bytes.size())) return -1;
    return int64_t(place = size_t(target));
  }
};

class VorbisDecoder : public Decoder {
public:
  explicit VorbisDecoder(std::span<const std::byte> bytes) : reader{bytes} {
    // Vorbis wants 0 for a seek that worked, not the new place, and asks for that with the last
    // function. The null is for closing, as there is nothing to close.
    ov_callbacks callbacks{[](void* to, size_t size, size_t count, void* self) {
                             return static_cast<Reader*>(self)->Read(to, size * count);
                           },
                           [](void* self, ogg_int64_t offset, int from) {
                             return static_cast<Reader*>(self)->Seek(offset, from) < 0 ? -1 : 0;
                           },
                           nullptr, [](void* self) { return long(static_cast<Reader*>(self)->place); }};
    if (ov_open_callbacks(&reader, &file, nullptr, 0, callbacks)) throw DataError("no readable Ogg Vorbis sound");
    vorbis_info* info = ov_info(&file, -1);
    rate = int(info->rate);
    channels = info->channels;
    // Counted for each channel once, over the whole file. An error is negative, which Open turns
    // down.
    frames = ov_pcm_total(&file, -1);
  }
  ~VorbisDecoder() override { ov_clear(&file); }

  void Seek(int64_t frame) override { ov_pcm_seek(&file, frame); }

private:
  size_t ReadSome(std::span<int16_t> samples) override {
    int part = 0;
    // Asks for little-endian, two bytes, signed. Errors are negative and become 0, so Read treats
    // them like the end.
    long got = ov_read(&file, reinterpret_cast<char*>(samples.data()), int(samples.size_bytes()), 0, 2, 1, &part);
    return got > 0 ? size_t(got) / sizeof(int16_t) : 0;
  }

  Reader reader;
  OggVorbis_File file;
};

class Mp3Decoder : public Decoder {
public:
  explicit Mp3Decoder(std::span<const std::byte> bytes) : reader{bytes} {
    // Being static, this runs once for all decoders, even when threads open the first ones
    // together.
    static const int ready = mpg123_init();
    file = ready == MPG123_OK ? mpg123_new(nullptr, nullptr) : nullptr;
    if (!file || !Begin()) {
      // The destructor won't run after a throw from here, so the handle is freed first; a null one
      // does no harm.
      mpg123_delete(file);
      throw DataError("no readable MP3 sound");
    }
  }
  ~Mp3Decoder() override { mpg123_delete(file); }

  void Seek(int64_t frame) override { mpg123_seek(file, off_t(frame), SEEK_SET); }

private:
  bool Begin() {
    // Gapless leaves out the silence that MP3 encoders add at both ends, so that length and
    // samples match the sound itself.
    mpg123_param(file, MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_GAPLESS, 0);
    mpg123_replace_reader_handle(
        file, [](void* self, void* to, size_t count) { return ssize_t(static_cast<Reader*>(self)->Read(to, count)); },
        [](void* self, off_t offset, int from) { return off_t(static_cast<Reader*>(self)->Seek(offset, from)); },
        nullptr);
    long hertz = 0;
    int encoding = 0;
    if (mpg123_open_handle(file, &reader) || mpg123_getformat(file, &hertz, &channels, &encoding)) return false;
    mpg123_format_none(file);  // what follows must not change it
    // The rate and channels stay those of the file; only the samples are fixed to 16 bits, as
    // ReadSome hands them out.
    mpg123_format(file, hertz, channels, MPG123_ENC_SIGNED_16);
    rate = int(hertz);
    // The scan goes through the whole file first, as the length would otherwise be only an
    // estimate for many files.
    return !mpg123_scan(file) && (frames = mpg123_length(file)) > 0;
  }
  size_t ReadSome(std::span<int16_t> samples) override {
    size_t got = 0;
    mpg123_read(file, reinterpret_cast<unsigned char*>(samples.data()), samples.size_bytes(), &got);
    return got / sizeof(int16_t);
  }

  Reader reader;
  mpg123_handle* file;
};

}  // namespace

std::unique_ptr<Decoder> Decoder::Open(std::span<const std::byte> bytes) {
  // Ogg files begin with these four letters. MP3 files have no such common mark, so everything
  // else is tried as MP3 and fails there if it is not.
  bool isOgg = bytes.size() > 4 && !std::memcmp(bytes.data(), "OggS", 4);
  std::unique_ptr<Decoder> decoder;
  if (isOgg)
    decoder = std::make_unique<VorbisDecoder>(bytes);
  else
    decoder = std::make_unique<Mp3Decoder>(bytes);
  if (decoder->channels > 2 || decoder->frames <= 0) throw DataError("a sound needs one or two channels and a length");
  return decoder;
}

// Counts single samples, not frames: a second of stereo at 44100 Hz takes 88200. The libraries
// give less than asked at a time, hence the loop. A result smaller than the span means that no
// more could be had, and the rest of the span is untouched.
size_t Decoder::Read(std::span<int16_t> samples) {
  size_t filled = 0;
  while (filled < samples.size()) {
    size_t got = ReadSome(samples.subspan(filled));
    if (!got) break;
    filled += got;
  }
  return filled;
}

}  // namespace Engine
