/*
 * Checks the sound manager through its public calls: which channel an effect gets, and which music
 * is audible as screens come and go. Each test copies a fresh manager from its asset, so channel
 * turns and the stack of screens start from nothing. Effects are checked by channel number, music
 * by the keys of the clips that play with a volume above zero. Fades and the block on quick
 * repeats depend on the time given to Pass, so changing a wait changes what is being checked.
 */
#include "game/core/sound_manager.h"

#include "engine/files/preferences.h"
#include "game/core/audio_player.h"
#include "game/core/music_change.h"
#include "game/data/player_prefs_data.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

/// The sounds of the game on a new device.
struct TestSounds : DataFolder, TestLoop {
  // The three frames let the copied node start before a test uses it.
  TestSounds() {
    sounds = Copy(GetAsset<Node>("core/sound_manager"))->Get<SoundManager>();
    Frame(3);
  }

  SoundManager* sounds;
};

struct TestMusic : TestSounds {
  MusicChange* OpenScreen(const char* clip, const char* ambience = nullptr) {
    Node* screen = NewNode("Screen");
    auto* music = screen->Add<MusicChange>();
    music->audioClips = {&GetAsset<AudioClip>(clip)};
    if (ambience) music->sfx = &GetAsset<AudioClip>(ambience);
    // Runs after the clips are set, so the new component finds them. This time is already part of
    // the fade.
    Pass(0.2f);
    return music;
  }
  AudioSource* Source(const char* name) const { return sounds->node->FindChild(name)->Get<AudioSource>(); }
  /// What can be heard, the music first.
  std::string Heard() const {
    // Joins the keys with "+", music before ambience. During a change of music both pieces are
    // listed.
    std::string heard;
    for (const char* name : {"First", "Second", "Ambience"})
      if (AudioSource* source = Source(name); source->IsPlaying() && source->volume > 0)
        heard += (heard.empty() ? "" : "+") + source->clip->key;
    return heard;
  }
};

}  // namespace

TEST_CASE("one file can't start twice at once, and effects take the channels in turn") {
  TestSounds game;
  CHECK(game.sounds->PlaySingleSound("hammer1.mp3") == 0);
  CHECK(game.sounds->PlaySingleSound("hammer1.mp3") == 1);  // dropped, but its channel is used up
  CHECK(AudioPlayer::IsPlaying(0));
  CHECK_FALSE(AudioPlayer::IsPlaying(1));
  // Long enough for the same file to be allowed again. It lands on channel 2, since the dropped
  // call took channel 1.
  game.Pass(0.08f);
  game.sounds->PlaySingleSound("hammer1.mp3");
  CHECK(AudioPlayer::IsPlaying(2));
  // The turn moves on even when a repeat is dropped, so these calls run up to channel 63 and the
  // next one starts over at 0.
  for (int channel = 3; channel < 64; ++channel) CHECK(game.sounds->PlaySingleSound("hammer2.mp3") == channel);
  CHECK(game.sounds->PlaySingleSound("hammer3.mp3") == 0);

  PlayerPrefsData::SetSoundSetting(false);
  // While sound is off the turn doesn't move, so the same number comes back twice.
  CHECK(game.sounds->PlaySingleSound("hammer2.mp3") == 1);
  CHECK(game.sounds->PlaySingleSound("hammer2.mp3") == 1);
  CHECK_FALSE(AudioPlayer::IsPlaying(1));
}

TEST_CASE("a screen brings its music, and gives back that of the one below") {
  TestMusic game;
  MusicChange* home = game.OpenScreen("music/island", "fire");
  CHECK(game.Heard() == "music/island+fire");
  game.Pass(1);
  CHECK(game.Source("First")->volume == SoundManager::DEFAULT_MUSIC_VOLUME);

  MusicChange* shop = game.OpenScreen("win");
  game.Pass(0.3f);
  // 0.5 seconds into the change both pieces still sound, while the ambience has already stopped.
  CHECK(game.Heard() == "music/island+win");
  game.Pass(1);
  CHECK(game.Heard() == "win");

  MusicChange* sameAsShop = game.OpenScreen("win", "fire");
  CHECK(game.Heard() == "win");  // neither begins anew nor changes what is heard around
  // Closing the upper screen leaves "win" to the shop. Only when the shop is switched off as well
  // does home's pair return.
  Destroy(sameAsShop->node);
  shop->node->SetActive(false);
  game.Pass(1.5f);
  CHECK(game.Heard() == "music/island+fire");
  Destroy(home->node);
  game.Pass(1.5f);
  CHECK(game.Heard() == "music/island+fire");  // until somebody else has music
}

TEST_CASE("music ends when it is told to, also while it still fades in, and can begin again") {
  TestMusic game;
  game.OpenScreen("music/island");
  // Comes 0.2 seconds after opening, in the middle of the fade-in, which must not carry on
  // afterwards.
  game.sounds->StopMusicBackground();
  game.Pass(1.1f);
  CHECK(game.Heard().empty());
  game.sounds->PlayMusicBackground();
  game.Pass(1.1f);
  game.sounds->StopMusicBackground();
  game.Pass(0.5f);
  // Interrupts the fade-out of the same clip; the volume has to climb back to the default.
  game.sounds->PlayMusicBackground(&GetAsset<AudioClip>("music/island"), nullptr, true);
  game.Pass(1.5f);
  CHECK(game.Heard() == "music/island");
  CHECK(game.Source("First")->volume == SoundManager::DEFAULT_MUSIC_VOLUME);
}

TEST_CASE("music that is switched off runs on in silence") {
  TestMusic game;
  PlayerPrefsData::SetMusicSetting(false);
  game.sounds->TurnMusicBackground(false);
  game.OpenScreen("music/island");
  game.Pass(1);
  CHECK(game.Heard().empty());
  PlayerPrefsData::SetMusicSetting(true);
  game.sounds->TurnMusicBackground(true);
  // Checked without any wait, so the clip has to be running already, and its volume has to return
  // at once.
  CHECK(game.Heard() == "music/island");
}
