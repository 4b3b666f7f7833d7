/*
 * Checks when a voice or an audio source counts as playing, using recordings that have a length
 * but no samples. The first test follows one voice through pitch, pause and loop, so its settings
 * carry over from step to step; the second follows a source as its node goes off and on.
 */
#include "engine/audio/source.h"
#include "tests/engine/test_loop.h"

using namespace Engine;

static RecordingRef Silence(double seconds) {
  auto recording = std::make_shared<Recording>();
  recording->seconds = seconds;
  return recording;
}

TEST_CASE("how long a sound plays follows the player's time, its pitch and its loop") {
  TestLoop loop;
  Voice voice;
  voice.Play(Silence(0.5));
  // The voice must go on although game time stands still, and the scale stays 0 to the end of this
  // test.
  Time::SetScale(0);
  loop.Pass(0.46f);
  CHECK(voice.IsPlaying());
  loop.Pass(0.06f);
  CHECK_FALSE(voice.IsPlaying());

  voice.pitch = 2;
  voice.Play(Silence(0.5));
  loop.Pass(0.2f);
  CHECK(voice.Position() == doctest::Approx(0.4));
  voice.Pause();
  loop.Pass(1);
  CHECK_FALSE(voice.IsPlaying());
  voice.Resume();
  CHECK(voice.IsPlaying());
  // 0.28 seconds at pitch 2 make 0.56, past the length of 0.5; the paused second does not count.
  loop.Pass(0.08f);
  CHECK_FALSE(voice.IsPlaying());
  voice.Resume();
  CHECK_FALSE(voice.IsPlaying());

  voice.loop = true;
  voice.Play(Silence(0.5));
  loop.Pass(10.1f);
  CHECK(voice.IsPlaying());
  // Pitch is still 2, so 10.1 seconds make 20.2, which is 40 rounds of 0.5 and 0.2 more.
  CHECK(voice.Position() == doctest::Approx(0.2));
  voice.loop = false;
  loop.Pass(0.3f);
  CHECK_FALSE(voice.IsPlaying());
}

TEST_CASE("a source sounds only while its object is active, and by itself when told so") {
  TestLoop loop;
  auto clip = std::make_unique<AudioClip>();
  clip->recording = Silence(1);
  Node* fountain = NewNode("Fountain");
  auto* source = fountain->Add<AudioSource>();
  source->clip = clip.get();
  CHECK_FALSE(source->IsPlaying());
  source->Play();
  CHECK(source->IsPlaying());
  fountain->SetActive(false);
  CHECK_FALSE(source->IsPlaying());
  source->Play();
  CHECK_FALSE(source->IsPlaying());
  source->autoPlay = true;
  fountain->SetActive(true);
  CHECK(source->IsPlaying());
  clip->Release();
  source->Play();
  CHECK_FALSE(source->IsPlaying());
}
