/*
 * Covers sounds from their bytes to the shared channels: decoding whole and from the middle,
 * refusing bytes that are no sound, loading by address and playing by name. Fetch wraps a download
 * so that a test can look at the clip or the problem after some frames.
 */
#include "engine/audio/clip.h"

#include "engine/audio/decoder.h"
#include "engine/audio/sounds.h"
#include "engine/data/json.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

TEST_CASE("Ogg Vorbis and MP3 decode to their whole length, also from the middle") {
  TestLoop loop;
  for (const char* key : {"music/island", "hammer1.mp3"}) {
    CAPTURE(key);
    auto decoder = Decoder::Open(GetAsset<AudioClip>(key).recording->bytes);
    // Samples of the channels lie interleaved, so a place in frames is multiplied by the channels
    // to index the buffer; Seek takes frames.
    size_t channels = size_t(decoder->Channels()), middle = size_t(decoder->Frames()) / 2 * channels;
    // The 100 extra places show that Read stops at the end of the sound and returns what it wrote,
    // not the buffer's size.
    std::vector<int16_t> all(size_t(decoder->Frames()) * channels + 100), part(2000);
    CHECK(decoder->Read(all) == all.size() - 100);
    CHECK(*std::max_element(all.begin(), all.end()) > 5000);
    decoder->Seek(decoder->Frames() / 2);
    decoder->Read(part);
    CHECK(std::equal(part.begin(), part.end(), all.begin() + std::ptrdiff_t(middle)));
  }
}

TEST_CASE("what is no sound is an error, not a crash") {
  std::string noise(5000, '\xff'), torn = "OggS" + std::string(200, 'x');
  for (const std::string& bad : {std::string(), noise, torn}) CHECK_THROWS_AS(Recording::Of(bad), DataError);
}

// The address is taken by value because the coroutine may outlive the call. clip and problem are
// references, so they must outlive the task.
static Task<> Fetch(std::string address, Ref<AudioClip>& clip, std::string& problem) {
  try {
    clip = co_await AudioClip::Download(std::move(address));
  } catch (const std::exception& error) {
    problem = error.what();
  }
}

TEST_CASE("the address of a packed sound leads into the game's own package") {
  TestLoop loop;
  Ref<AudioClip> coin, nothing;
  std::string problem;
  Task<> first = Fetch("jar:file:///data/app/base.apk!/assets/coin.ogg", coin, problem);
  CHECK_FALSE(coin);
  loop.Frame(2);
  REQUIRE(coin);
  CHECK(coin->Length() == GetAsset<AudioClip>("coin").Length());
  CHECK(problem.empty());
  Task<> second = Fetch("jar:file:///data/app/base.apk!/assets/../coin.mp3", nothing, problem);
  loop.Frame(2);
  CHECK_FALSE(nothing);
  CHECK_FALSE(problem.empty());
}

// Channels are given out in a ring: 0 to 63, then 0 again for the click, whose end frees it within
// 0.2 seconds. An unknown name logs an error and still uses up its turn, here channel 1.
TEST_CASE("sounds of nobody take 64 channels in turn") {
  TestLoop loop;
  for (int i = 0; i < 64; ++i) CHECK(PlaySound("glitter") == i);
  CHECK(IsSoundPlaying(0));
  CHECK(PlaySound("click") == 0);
  loop.Pass(0.2f);
  CHECK_FALSE(IsSoundPlaying(0));
  StopSound(1);
  CHECK_FALSE(IsSoundPlaying(1));
  CHECK(IsSoundPlaying(2));
  ExpectError("clik");
  CHECK(PlaySound("clik") == 1);
}
