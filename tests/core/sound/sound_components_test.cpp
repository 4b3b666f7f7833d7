/*
 * Plays the sounds of buttons, sources and hammers in a test interface and reads the outcome from
 * channels and volumes. Where strokes are counted, a probe sound tells how many channels were
 * taken before it.
 */
#include "engine/ui/controls/control.h"
#include "game/core/sound/audio_setting_police.h"
#include "game/core/sound/button_tap_sound.h"
#include "game/core/sound/hammer_sonnd_player.h"
#include "game/core/sound/music_change.h"
#include "game/data/saves/player_prefs_data.h"
#include "tests/core/sound/test_sounds.h"
#include "tests/engine/add_with.h"

using namespace Varnholt;

TEST_CASE("buttons of the kit click, unless they are told not to") {
  TestSounds game;
  auto* button = Copy(GetAsset<Node>("ui/button"), game.canvas)->Get<Button>();
  game.Frame();
  button->Click();
  CHECK(AudioPlayer::IsPlaying(0));
  game.Pass(0.1f);
  button->Get<ButtonTapSound>()->SetIsOn(false);
  button->Click();
  CHECK_FALSE(AudioPlayer::IsPlaying(1));
}

TEST_CASE("a finger that comes down beside all buttons is told from one that presses") {
  TestSounds game;
  Node* button = Copy(GetAsset<Node>("ui/button"), game.canvas);
  game.Frame();
  // Gives the answer for the frame in which the finger came down. It is lifted again afterwards,
  // so that the next call starts with a new touch.
  auto comesDownFree = [&](Vec2 pixel) {
    Fingers::Press(0, pixel);
    game.Frame();
    bool isFree = game.sounds->IsPointerOverUINoButton();
    game.Frame();
    CHECK_FALSE(game.sounds->IsPointerOverUINoButton());  // it came down a frame ago
    Fingers::Lift(0);
    game.Frame(2);
    return isFree;
  };
  CHECK_FALSE(comesDownFree(TestSounds::MiddleOf(*button->Get<Button>())));
  CHECK(comesDownFree({30, 1800}));
}

TEST_CASE("sources of a screen are as loud as the settings say when it opens") {
  TestSounds game;
  PlayerPrefsData::SetSoundSetting(false);
  // With sound switched off the first kind is silent, while the others keep 0.3 and 1. A custom
  // volume wins over the setting: the last case has the first kind but gets 0.7.
  struct {
    const char* police;
    float volume;
  } cases[] = {{R"({"audioEnum": 0})", 0},
               {R"({"audioEnum": 1})", 0.3f},
               {R"({"audioEnum": 2})", 1},
               {R"({"audioEnum": 0, "isCustomVolume": true, "customVolume": 0.7})", 0.7f}};
  for (auto& [police, volume] : cases) {
    Node* fountain = NewNode("fountain");
    // The volume is set on opening, so the source and its police are both added before the node
    // becomes active.
    fountain->SetActive(false);
    auto* source = fountain->Add<AudioSource>();
    AddWith<AudioSettingPolice>(*fountain, police);
    fountain->SetActive(true);
    CHECK(source->volume == volume);
  }
}

TEST_CASE("a hammer strikes three times") {
  TestSounds game;
  game.sounds->PlayHammerSound();
  game.Pass(1.1f);
  // The probe gets the next free channel; 3 means that the strokes took 0, 1 and 2.
  CHECK(game.sounds->PlaySingleSound("none") == 3);
}

TEST_CASE("three strokes of the hammer are heard while it is seen") {
  TestSounds game;
  Node* hammer = Copy(GetAsset<Node>("trials/hammer_strokes"), game.canvas);
  std::vector<int> heard;
  // Looks at 0.45, 0.55, 1.2, 1.85 and 2.5 s; the last look shows that no fourth stroke follows.
  for (float pause : {0.45f, 0.1f, 0.65f, 0.65f, 0.65f}) {
    game.Pass(pause);
    // The size is that of the list before this entry, so it equals the number of earlier probes.
    // The third probe gets channel 4, less 2 probes, which makes 2 strokes.
    heard.push_back(game.sounds->PlaySingleSound("none") - int(heard.size()));  // each used up a channel
  }
  CHECK(heard == std::vector{0, 1, 2, 3, 3});
  hammer->Get<HammerSonndPlayer>()->CancelAnim();
  hammer->Get<HammerSonndPlayer>()->TestStopAnim();
}
