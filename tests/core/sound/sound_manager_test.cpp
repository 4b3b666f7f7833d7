/*
 * Plays the game's sound manager against a simulated clock and checks what its audio sources do.
 * The effect tests call the manager directly and ask AudioPlayer which of the 64 numbered channels
 * is playing. The music tests open screens that carry a MusicChange, let time pass for the fades,
 * and compare the keys of the audible clips. Time moves only through Pass and Frame, so the waits
 * decide whether a fade, a load or the pause between two equal sounds is over when a check runs.
 */
#include "game/core/sound/sound_manager.h"

#include "engine/time/clock.h"
#include "game/core/sound/music_change.h"
#include "game/data/saves/player_prefs_data.h"
#include "tests/core/sound/test_sounds.h"

using namespace Varnholt;

namespace {

// Reads the manager's three named sources, "First", "Second" and "Ambience". Two are needed for
// music because the old and the new piece overlap while one fades into the other.
struct TestMusic : TestSounds {
  // The clips are set before any time passes, so the component has them when it starts. The 0.2
  // seconds count towards the fade: a check after a further Pass(0.3f) looks at the music 0.5
  // seconds after the screen opened.
  MusicChange* OpenScreen(const char* clip, const char* ambience = nullptr) {
    Node* screen = NewNode("Screen");
    auto* music = screen->Add<MusicChange>();
    music->audioClips = {&GetAsset<AudioClip>(clip)};
    if (ambience) music->sfx = &GetAsset<AudioClip>(ambience);
    Pass(0.2f);
    return music;
  }
  /// What can be heard, the music first.
  std::string Heard() const {
    // A source counts only if it plays and its volume is above zero, so music running on in
    // silence is left out. The order is that of the sources, not of age: a fade from
    // "music/island" in First to "night" in Second reads "music/island+night".
    std::string heard;
    for (const char* name : {"First", "Second", "Ambience"})
      if (AudioSource* source = Source(name); source->IsPlaying() && source->volume > 0)
        heard += (heard.empty() ? "" : "+") + source->clip->key;
    return heard;
  }
};

// These must sound without LoadBattleSfx. Only methods without parameters fit the array type;
// those that take an argument are checked one by one in the test.
constexpr void (SoundManager::* menuEffects[])() = {
    &SoundManager::PlayButtonX,         &SoundManager::PlayChestOpen,       &SoundManager::PlayUpgradeFail,
    &SoundManager::PlayUpgrade,         &SoundManager::PlayCurrencyAwarded, &SoundManager::PlayEvolve,
    &SoundManager::PlayEvolveFail,      &SoundManager::PlayLevelUp,         &SoundManager::PlayLevelUpFail,
    &SoundManager::PlayLeaguePromotion, &SoundManager::PlayHammerSound1,    &SoundManager::PlayHammerSound2,
    &SoundManager::PlayHammerSound3};
// These 45 are silent until LoadBattleSfx has run, and again after UnloadBattleSfx. An effect
// added here is covered by both the loading test and the one about memory.
constexpr void (SoundManager::* battleEffects[])() = {&SoundManager::PlayArrowRain,
                                                      &SoundManager::PlayArtilleryAttack,
                                                      &SoundManager::PlayAvengerShot,
                                                      &SoundManager::PlayBowAttack,
                                                      &SoundManager::PlayBowImpact,
                                                      &SoundManager::PlayBuildingBowAttack,
                                                      &SoundManager::PlayBuildingBowImpact,
                                                      &SoundManager::PlayBuildingDestroyed,
                                                      &SoundManager::PlayCollectXp,
                                                      &SoundManager::PlayDarkSummon,
                                                      &SoundManager::PlayDefeat,
                                                      &SoundManager::PlayExplosion,
                                                      &SoundManager::PlayFireAttack,
                                                      &SoundManager::PlayFireBall,
                                                      &SoundManager::PlayFireImpact,
                                                      &SoundManager::PlayHeavyStrike,
                                                      &SoundManager::PlayHolyFlame,
                                                      &SoundManager::PlayJusticeSword,
                                                      &SoundManager::PlayBattleLevelUp1,
                                                      &SoundManager::PlayBattleLevelUp2,
                                                      &SoundManager::PlayPowerStrike,
                                                      &SoundManager::PlayRewards,
                                                      &SoundManager::PlayShipDocking1,
                                                      &SoundManager::PlayShipDocking2,
                                                      &SoundManager::PlaySkeletonKingAttack,
                                                      &SoundManager::PlaySkeletonKingImpact,
                                                      &SoundManager::PlaySwordAttack,
                                                      &SoundManager::PlaySwordImpact,
                                                      &SoundManager::PlayTextFight,
                                                      &SoundManager::PlayUltimate,
                                                      &SoundManager::PlayUltimateReady,
                                                      &SoundManager::PlayVictory,
                                                      &SoundManager::PlayWingSlash,
                                                      &SoundManager::PlayNextDialogue,
                                                      &SoundManager::PlayFlowerShoot,
                                                      &SoundManager::PlayFlowerExplode,
                                                      &SoundManager::PlayOverchargeCast,
                                                      &SoundManager::PlayLightningHit,
                                                      &SoundManager::PlayTitanFall,
                                                      &SoundManager::PlayTeslaNormalAttack,
                                                      &SoundManager::PlayStaticStormCast,
                                                      &SoundManager::PlayTitanFallExplode,
                                                      &SoundManager::PlayElectricFieldCast,
                                                      &SoundManager::PlayRicochetArrowHit,
                                                      &SoundManager::PlayRicochetArrowCast};

}  // namespace

// PlaySingleSound returns the number of the channel whose turn it is, whether or not something
// starts on it.
TEST_CASE("one file can't start twice at once, and effects take the channels in turn") {
  TestSounds game;
  Time::SetScale(0);  // the buttons of a paused game click too
  CHECK(game.sounds->PlaySingleSound("hammer1.mp3") == 0);
  CHECK(game.sounds->PlaySingleSound("hammer1.mp3") == 1);  // dropped, but its channel is used up
  CHECK(AudioPlayer::IsPlaying(0));
  CHECK_FALSE(AudioPlayer::IsPlaying(1));
  // With the time scale at 0, this wait ends the block on "hammer1.mp3" only if the manager
  // measures it in real time rather than game time.
  game.Pass(0.08f);
  game.sounds->PlaySingleSound("hammer1.mp3");
  CHECK(AudioPlayer::IsPlaying(2));
  // Three calls have used channels 0 to 2, and these 61 use 3 to 63. Most of them repeat a file
  // too soon, yet each still moves the turn on, so the next call wraps round to 0.
  for (int channel = 3; channel < 64; ++channel) CHECK(game.sounds->PlaySingleSound("hammer2.mp3") == channel);
  CHECK(game.sounds->PlaySingleSound("hammer3.mp3") == 0);

  PlayerPrefsData::SetSoundSetting(false);
  // With sound switched off the turn stays where it is: both calls name channel 1, and nothing
  // starts there.
  CHECK(game.sounds->PlaySingleSound("hammer2.mp3") == 1);
  CHECK(game.sounds->PlaySingleSound("hammer2.mp3") == 1);
  CHECK_FALSE(AudioPlayer::IsPlaying(1));
}

TEST_CASE("every effect of a menu has its sound, and every effect of a battle as long as one is on") {
  TestSounds game;
  // Mirrors the manager's own turn, which starts at 0 in a new fixture. It stays in step only if
  // each isHeard call plays exactly one effect, and if an effect that isn't loaded uses up its
  // channel too.
  int channel = 0;
  // The channel is stopped first, so that a long sound from an earlier round can't pass for the
  // new one. This matters once the turn wraps: 22 plays come before the first round of 45 battle
  // effects, which therefore runs past channel 63 to channel 2.
  auto isHeard = [&](auto play) {
    game.sounds->StopSound(channel % 64);
    play();
    return AudioPlayer::IsPlaying(channel++ % 64);
  };
  auto countHeard = [&](std::span<void (SoundManager::* const)()> effects) {
    return std::count_if(effects.begin(), effects.end(),
                         [&](auto effect) { return isHeard([&] { (game.sounds->*effect)(); }); });
  };
  CHECK(countHeard(menuEffects) == std::size(menuEffects));
  for (bool isPositive : {true, false}) CHECK(isHeard([&] { game.sounds->PlayButtonSound(isPositive); }));
  CHECK(isHeard([&] { game.sounds->PlayOpenChest1(0.3f); }));
  CHECK(isHeard([&] { game.sounds->PlayOpenChest2(0); }));
  CHECK(isHeard([&] { game.sounds->PlayCountdown(); }));
  CHECK(isHeard([&] { game.sounds->PlayButtonSound2(true); }));
  CHECK_FALSE(isHeard([&] { game.sounds->PlayButtonSound2(false); }));  // who needs that one loads it
  game.sounds->LoadSfx({{"no", "GEN_Menu_ButtonNegative_02.ogg"}});
  // Loading isn't finished when LoadSfx returns, so some frames run before the sound is expected.
  game.Frame(3);
  CHECK(isHeard([&] { game.sounds->PlayButtonSound2(false); }));
  // The same sound was played just before. Without this wait the silence below could come from the
  // block on quick repeats instead of from unloading.
  game.Pass(0.1f);
  game.sounds->UnLoadSfx({{"no", "GEN_Menu_ButtonNegative_02.ogg"}});
  CHECK_FALSE(isHeard([&] { game.sounds->PlayButtonSound2(false); }));

  // Silence is checked before loading as well, otherwise a battle sound that is always loaded
  // would go unnoticed.
  CHECK(countHeard(battleEffects) == 0);
  game.sounds->LoadBattleSfx();
  game.Frame(3);
  CHECK(countHeard(battleEffects) == std::size(battleEffects));
  CHECK(isHeard([&] { game.sounds->PlayLandmineCountdown(0.4f); }));
  CHECK(isHeard([&] { game.sounds->PlayStarPop(0.5f); }));
  game.sounds->UnloadBattleSfx();
  // As above, the wait rules out the block on quick repeats as the reason for the silence.
  game.Pass(0.1f);
  CHECK(countHeard(battleEffects) == 0);
}

TEST_CASE("a screen brings its music, and gives back that of the one below") {
  TestMusic game;
  MusicChange* home = game.OpenScreen("music/island", "sea");
  CHECK(game.Heard() == "music/island+sea");
  game.Pass(1);
  // 1.2 seconds after opening, the fade is over and the volume is exactly the default.
  CHECK(game.Source("First")->volume == SoundManager::DEFAULT_MUSIC_VOLUME);

  MusicChange* shop = game.OpenScreen("night");
  game.Pass(0.3f);
  // Half a second after the shop opened both pieces are audible, but "sea" is already gone because
  // the shop has no ambience. After 1.5 seconds only "night" is left.
  CHECK(game.Heard() == "music/island+night");
  game.Pass(1);
  CHECK(game.Heard() == "night");

  MusicChange* sameAsShop = game.OpenScreen("night", "sea");
  CHECK(game.Heard() == "night");  // neither begins anew nor changes what is heard around
  // Destroying a screen and merely deactivating it must both give its music back. The top one goes
  // first, so the shop is the current screen when it is switched off, and home's music returns
  // together with its ambience.
  Destroy(sameAsShop->node);
  shop->node->SetActive(false);
  game.Pass(1.5f);
  CHECK(game.Heard() == "music/island+sea");
  Destroy(home->node);
  game.Pass(1.5f);
  CHECK(game.Heard() == "music/island+sea");  // until somebody else has music
}

TEST_CASE("music ends when it is told to, also while it still fades in, and can begin again") {
  TestMusic game;
  game.OpenScreen("music/island");
  // Only 0.2 seconds have passed, so this stop meets a fade that is still rising. If that fade
  // went on, the music would be heard again after the wait.
  game.sounds->StopMusicBackground();
  game.Pass(1.1f);
  CHECK(game.Heard().empty());
  // Without arguments the manager starts again by itself, although no screen has asked for music
  // anew.
  game.sounds->PlayMusicBackground();
  game.Pass(1.1f);
  game.sounds->StopMusicBackground();
  game.Pass(0.5f);
  // The same clip is asked for halfway through its fade-out. The old fade must not go on pulling
  // the volume down, so the check at the end wants the full default volume in First.
  game.sounds->PlayMusicBackground(&GetAsset<AudioClip>("music/island"), nullptr, true);
  game.Pass(1.5f);
  CHECK(game.Heard() == "music/island");
  CHECK(game.Source("First")->volume == SoundManager::DEFAULT_MUSIC_VOLUME);
}

TEST_CASE("music that is switched off runs on in silence") {
  TestMusic game;
  PlayerPrefsData::SetMusicSetting(false);
  // The stored setting and the running manager are told separately, here and when music is
  // switched on again.
  game.sounds->TurnMusicBackground(false);
  game.OpenScreen("music/island");
  game.Pass(1);
  CHECK(game.Heard().empty());
  PlayerPrefsData::SetMusicSetting(true);
  game.sounds->TurnMusicBackground(true);
  // No time passes between switching on and this check. The clip must have been running at volume
  // zero, and the volume must come back at once rather than through a fade.
  CHECK(game.Heard() == "music/island");
}

TEST_CASE("sounds rest while the app is in the background") {
  TestSounds game;
  int channel = game.sounds->PlaySingleSound("GEN_ChestOpen_01.ogg");
  // The round with sound switched on has to come first: in the other one the channel stays silent
  // after the pause, and there would be nothing left to resume.
  for (bool goesOn : {true, false}) {
    AudioPlayer::instance->sound = goesOn;
    TellPause(true);
    CHECK_FALSE(AudioPlayer::IsPlaying(channel));
    TellPause(false);
    CHECK(AudioPlayer::IsPlaying(channel) == goesOn);
  }
}

TEST_CASE("the sounds of a battle are gone after it, although they were still playing") {
  TestSounds game;
  // Weak pointers, so that the test itself doesn't keep a recording in memory.
  std::vector<std::weak_ptr<const Recording>> recordings;
  for (int battle = 0; battle < 20; ++battle) {
    game.sounds->LoadBattleSfx();
    game.Frame(3);
    for (auto effect : battleEffects) (game.sounds->*effect)();
    // Collected before unloading, while the clips are still attached to their channels.
    for (AudioSource* channel : game.sounds->node->GetAll<AudioSource>())
      if (channel->IsPlaying()) recordings.push_back(channel->clip->recording);
    game.sounds->UnloadBattleSfx();
    // Moves to another scene after each battle, "battle" and "home" in turn. The manager has to
    // outlive that, since the next round uses it again.
    game.Open(battle % 2 ? "home" : "battle", [](Node&) {});
  }
  // Guards against an empty success: with 45 effects and 20 battles, more than 450 recordings must
  // have been seen playing, or the check for expired ones would prove little.
  CHECK(recordings.size() > 20 * std::size(battleEffects) / 2);
  // Gives sounds that were cut off by the unloading time to end and release their recordings.
  game.Pass(10);
  CHECK(std::all_of(recordings.begin(), recordings.end(), [](auto& recording) { return recording.expired(); }));
}
