/*
 * Routes requests for sound: effects go to AudioPlayer, music and ambience to
 * BackgroundMusicController. Effects have to be loaded by file name before they are played: menu
 * files at the start, battle files between LoadBattleSfx and UnloadBattleSfx. PlaySingleSound
 * hands out the channels in turn and returns the number, with which StopSound can cut the sound.
 * The last method only examines touches.
 */
#include "game/core/sound/sound_manager.h"

#include "engine/base/log.h"
#include "engine/input/touch.h"
#include "engine/random/random.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/hits.h"
#include "game/core/sound/audio_player.h"
#include "game/core/sound/background_music_controller.h"
#include "game/data/saves/player_prefs_data.h"

namespace Varnholt {

// Gives pitches from 0.88 to 1.12 around the normal 1.
constexpr float pitchSpread = 0.12f;

// Loaded at the start and not released with the battle's. AudioPlayer ignores a name that was
// never loaded, so a new menu sound has to be entered here, spelled exactly like its file.
static const std::vector<std::string> menuSounds = {
    "GEN_ButtonX_01.ogg",
    "GEN_ChestOpen_01.ogg",
    "GEN_Menu_ButtonBattle_01.ogg",
    "GEN_Menu_ButtonLocked_01.ogg",
    "GEN_Menu_ButtonNegative_01.ogg",
    "GEN_Menu_ButtonPositive_01.ogg",
    "GEN_Menu_ButtonPositive_02.ogg",
    "GEN_Screen_TapInteract.ogg",
    "GEN_Screen_TapNormal.ogg",
    "GEN_Shop_ButtonBuy_01.ogg",
    "GEN_Shop_ButtonBuy_02.ogg",
    "GEN_UpgradeFail_01.ogg",
    "SFX_BuildingScene_BuildList_01.ogg",
    "SFX_BuildingScene_Built_01.ogg",
    "SFX_BuildingScene_Upgrade_01.ogg",
    "SFX_CurrencyAwarded_01.ogg",
    "SFX_CurrencyAwarded_02.ogg",
    "SFX_CurrencyAwarded_03.ogg",
    "SFX_CurrencyAwarded_04.ogg",
    "SFX_HeroDisplay_Button_Detail_01.ogg",
    "SFX_HeroDisplay_Button_Info_01.ogg",
    "SFX_HeroDisplay_ButtonNextChamp_01.ogg",
    "SFX_HeroDisplay_ButtonPrevChamp_01.ogg",
    "SFX_HeroDisplay_ButtonSkill_01.ogg",
    "SFX_HeroDisplay_Equip_01.ogg",
    "SFX_HeroDisplay_Evolve_01.ogg",
    "SFX_HeroDisplay_LevelUp_01.ogg",
    "SFX_HeroDisplay_Unequip_01.ogg",
    "SFX_HeroDisplay_UpgradeEvolveFail_01.ogg",
    "SFX_HeroDisplay_UpgradeLevelUpFail_01.ogg",
    "SFX_League_ButtonInfoLeague_01.ogg",
    "SFX_League_LeaguePromotion_01.ogg",
    "SFX_Matchmaking_ButtonCancelMatch_01.ogg",
    "SFX_Matchmaking_ButtonRematch_01.ogg",
    "SFX_League_MilestoneReached_01.ogg",
    "SFX_Matchmaking_Countdown_01.ogg",
    "SFX_Matchmaking_MatchFound_01.ogg",
    "SFX_Gacha_OpenChest_01.ogg",
    "SFX_Gacha_OpenChest_02.ogg",
    "Reward_Lands.ogg",
    "Reward_Precious.ogg",
    "Hero_Gathers.ogg",
    "Hero_Lands.ogg",
    "Hero_Name.ogg",
    "hammer1.mp3",
    "hammer2.mp3",
    "hammer3.mp3",
};

// Loaded and released as a block around battles. A name must not stand in the menu list as well:
// AudioPlayer doesn't count users, so UnloadBattleSfx would take it from the menus too, and those
// are loaded only at the start.
static const std::vector<std::string> battleSounds = {
    "Negative_Large_Impact_01.ogg",
    "Negative_Large_Impact_03.ogg",
    "Skill_Unlock_01.ogg",
    "Skill_Unlock_02.ogg",
    "Stage_Ambush.ogg",
    "Stage_CageBreaks.ogg",
    "Stage_ChestOpens.ogg",
    "Stage_SealBreaks.ogg",
    "Stage_WayOpens.ogg",
    "SFX_Battle_ArrowRain_01.ogg",
    "SFX_Battle_ArtileryAttack_01.ogg",
    "SFX_Battle_AvengerShot_01.ogg",
    "SFX_Battle_BowAttack_01.ogg",
    "SFX_Battle_BowImpact_01.ogg",
    "SFX_Battle_BuildingBowAttack_01.ogg",
    "SFX_Battle_BuildingBowImpact_01.ogg",
    "SFX_Battle_BuildingDestroyed_01.ogg",
    "Building_HitStone.ogg",
    "Building_HitWood.ogg",
    "SFX_Battle_ChooseSkills_01.ogg",
    "SFX_Battle_CollectXP_01.ogg",
    "SFX_Battle_DarkSummon_01.ogg",
    "SFX_Battle_Defeat_01.ogg",
    "SFX_Battle_Explosion_01.ogg",
    "SFX_Battle_FireAttack_01.ogg",
    "SFX_Battle_FireBall_01.ogg",
    "SFX_Battle_FireImpact_01.ogg",
    "SFX_Battle_HeavyStrike_01.ogg",
    "SFX_Battle_HolyFlame_01.ogg",
    "SFX_Battle_JusticeSword_01.ogg",
    "SFX_Battle_LandmineCountdown_01.ogg",
    "SFX_Battle_LevelUp_01.ogg",
    "SFX_Battle_LevelUp_02.ogg",
    "SFX_Battle_PowerStrike_01.ogg",
    "SFX_Battle_Rewards_01.ogg",
    "SFX_Battle_ShipDocking_01.ogg",
    "SFX_Battle_ShipDocking_02.ogg",
    "SFX_Battle_SkeletonKingAttack_01.ogg",
    "SFX_Battle_SkeletonKingImpact_01.ogg",
    "SFX_Battle_StarPop_01.ogg",
    "SFX_Battle_SwordAttack_01.ogg",
    "SFX_Battle_SwordImpact_01.ogg",
    "SFX_Battle_TextFight_01.ogg",
    "SFX_Battle_Ultimate_01.ogg",
    "SFX_Battle_UltimateReady_01.ogg",
    "SFX_Battle_Victory_01.ogg",
    "SFX_Battle_WingSlash_01.ogg",
    "SFX_NextDialogue.ogg",
    "FlowerTower_Shoot.ogg",
    "FLowerTower_Explode.ogg",
    "Gate_Open.ogg",
    "Gate_Enter.ogg",
    "Revive_Heartbeat.ogg",
    "Lunar_RicochetArrow Hit.ogg",
    "Lunar_RicochetArrow Cast.ogg",
    "Tesla_OverCharge Cast.ogg",
    "Tesla_LigthingHit.ogg",
    "Tesla_TitanFall.ogg",
    "Tesla_NormalAttack.ogg",
    "Tesla_StaticStorm Cast.ogg",
    "Tesla_TitanFall Explode.ogg",
    "Tesla_ElectricField Cast.ogg",
    "Monster_Swing.ogg",
    "Monster_Hex.ogg",
    "Monster_Shove.ogg",
    "Monster_DancerTell.ogg",
    "Monster_DancerBlow.ogg",
    "Monster_DancerHurt.ogg",
    "Monster_DancerDeath.ogg",
    "Monster_SoldierTell.ogg",
    "Monster_SoldierHurt.ogg",
    "Monster_BruteTell.ogg",
    "Monster_BruteBlow.ogg",
    "Monster_BruteHurt.ogg",
    "Monster_BruteStep.ogg",
    "Monster_BruteDeath.ogg",
    "Monster_BruteFall.ogg",
    "Monster_ArcherAim.ogg",
    "Monster_ArcherShot.ogg",
    "Monster_ArcherHurt.ogg",
    "Monster_ArcherDeath.ogg",
    "Monster_ShamanTell.ogg",
    "Monster_ShamanHiss.ogg",
    "Monster_ShamanHurt.ogg",
    "Monster_AssassinTell.ogg",
    "Monster_AssassinBlow.ogg",
    "Monster_AssassinHurt.ogg",
    "Monster_AssassinDeath.ogg",
    "Monster_BonesFall.ogg",
    "Monster_Groan.ogg",
    "Slime_Step.ogg",
    "Slime_Tell.ogg",
    "Slime_Blow.ogg",
    "Slime_Hurt.ogg",
    "Slime_Burst.ogg",
    "IceSlime_Step.ogg",
    "IceSlime_Tell.ogg",
    "IceSlime_Shot.ogg",
    "IceSlime_Hurt.ogg",
    "IceSlime_Burst.ogg",
    "PoisonSlime_Step.ogg",
    "PoisonSlime_Tell.ogg",
    "PoisonSlime_Shot.ogg",
    "PoisonSlime_Hurt.ogg",
    "PoisonSlime_Burst.ogg",
    "MagmaSlime_Step.ogg",
    "MagmaSlime_Erupt.ogg",
    "MagmaSlime_Hurt.ogg",
    "MagmaSlime_Burst.ogg",
    "SteelSlime_Step.ogg",
    "SteelSlime_Tell.ogg",
    "SteelSlime_Blow.ogg",
    "SteelSlime_Hurt.ogg",
    "SteelSlime_Steam.ogg",
    "SteelSlime_Stomp.ogg",
    "SteelSlime_Death.ogg",
    "SlimeKing_Step.ogg",
    "SlimeKing_Swell.ogg",
    "SlimeKing_Shot.ogg",
    "SlimeKing_Roar.ogg",
    "SlimeKing_Slam.ogg",
    "SlimeKing_Melt.ogg",
    "SlimeKing_Burst.ogg",
    "King_Step.ogg",
    "King_Laugh.ogg",
    "King_Tell.ogg",
    "King_Thrust.ogg",
    "King_Gather.ogg",
    "King_Slash.ogg",
    "King_Charge.ogg",
    "King_Leap.ogg",
    "King_Land.ogg",
    "King_Call.ogg",
    "King_Roar.ogg",
    "King_Guard.ogg",
    "King_Siphon.ogg",
    "King_Death.ogg",
    "King_Fall.ogg",
};

void SoundManager::OnWake() {
  FastSingleton::OnWake();
  // OnStart thus loads the menu sounds once, not for each scene.
  node->KeepAcrossScenes();
}

void SoundManager::OnStart() {
  for (const std::string& file : menuSounds) AudioPlayer::Load(file);
}

void SoundManager::LoadBattleSfx() {
  // Names that are already entered are skipped by AudioPlayer, so calling this twice loads nothing
  // twice.
  for (const std::string& file : battleSounds) AudioPlayer::Load(file);
}

void SoundManager::UnloadBattleSfx() {
  for (const std::string& file : battleSounds) AudioPlayer::UnLoad(file);
  // The exchange empties the set before the loop, so the same files count as new in the next
  // battle and are loaded again.
  for (const std::string& file : std::exchange(ownSounds, {})) AudioPlayer::UnLoad(file);
}

void SoundManager::LoadBattleSound(const std::string& file) {
  // Empty names are left out, and a file is remembered once, however many ask for it, for
  // UnloadBattleSfx to release.
  if (!file.empty() && ownSounds.Add(file)) AudioPlayer::Load(file);
}

void SoundManager::LoadSfx(const Map<std::string, std::string>& files) {
  for (const auto& [name, file] : files) AudioPlayer::Load(file);
}

void SoundManager::UnLoadSfx(const Map<std::string, std::string>& files) {
  for (const auto& [name, file] : files) AudioPlayer::UnLoad(file);
}

// ---- effects

int SoundManager::PlaySingleSound(const std::string& type, float vol, float pitch) {
  // Nothing starts, yet the answer is the number of the next channel, so it is no proof that a
  // sound is playing.
  if (!PlayerPrefsData::GetSoundSetting() || !AudioPlayer::instance) return _currentChannel;
  int channel = _currentChannel;
  AudioPlayer::Play(channel, type, vol, false, pitch);
  // With 64 channels, 63 is followed by 0, so the 65th sound cuts the first if that still plays.
  // The counter moves on even when AudioPlayer refused the file. There has to be at least one
  // channel, since a remainder by zero is undefined.
  _currentChannel = (channel + 1) % AudioPlayer::instance->numChannels;
  return channel;
}

void SoundManager::StopSound(int channel) { AudioPlayer::Stop(channel); }

void SoundManager::PlayVaried(const std::string& type, float vol) {
  // Repeated sounds come out slightly different; an empty name or a missing manager means silence,
  // so callers needn't check.
  if (!type.empty() && instance)
    instance->PlaySingleSound(type, vol, 1 + sharedRandom.Float(-pitchSpread, pitchSpread));
}

void SoundManager::PlayButtonSound(bool isPositive) {
  PlaySingleSound(isPositive ? "GEN_Menu_ButtonPositive_01.ogg" : "GEN_Menu_ButtonNegative_01.ogg");
}

void SoundManager::PlayButtonSound2(bool isPositive) {
  PlaySingleSound(isPositive ? "GEN_Menu_ButtonPositive_02.ogg" : "GEN_Menu_ButtonNegative_02.ogg");
}

void SoundManager::PlayHammerSound() { StartRoutine(Hammer()); }

// The first stroke falls at once, the others after one and two intervals.
Routine SoundManager::Hammer() {
  PlayHammerSound1();
  co_await Seconds(intervalHammerSound);
  PlayHammerSound2();
  co_await Seconds(intervalHammerSound);
  PlayHammerSound3();
}

// ---- music

void SoundManager::PlayMusicBackground(const Ref<AudioClip>& clip, const Ref<MusicChange>& musicChange, bool loop) {
  // Without a musicChange no request is entered, so the piece can give way when a screen withdraws
  // its own and another still stands.
  backgroundMusicController->Play(clip, musicChange, loop);
}
// Draws again among the clips of the latest request and does nothing when none stands.
void SoundManager::PlayMusicBackground() { backgroundMusicController->Play(); }
void SoundManager::StopMusicBackground(const Ref<MusicChange>& musicChange) {
  backgroundMusicController->Stop(musicChange);
}
// Fades out but leaves the requests standing, so the call without arguments above can bring the
// music back.
void SoundManager::StopMusicBackground() { backgroundMusicController->Stop(); }
void SoundManager::PlayAmbience(const Ref<AudioClip>& clip) { backgroundMusicController->PlayAmbience(clip); }
// Changes only the volume; the fades ask the saved setting, so the caller has to save it as well.
void SoundManager::TurnMusicBackground(bool isOn) { backgroundMusicController->TurnMusic(isOn); }
// Reaches the ambience source alone; PlaySingleSound asks the saved setting itself.
void SoundManager::TurnSfxBackground(bool isOn) { backgroundMusicController->TurnSfx(isOn); }

// ---- fingers

bool SoundManager::IsPointerOverUINoButton() const {
  const std::vector<Touch>& touches = Touches();
  // Passes only in the frame where a lone finger goes down; a held finger or a second one gives
  // false.
  if (touches.size() != 1 || touches[0].phase != TouchPhase::Begin) return false;
  std::vector<Graphic*> met = HitsAt(touches[0].position);
  // Each element that was met is asked, so one button among them is enough for false. An empty
  // list passes: a touch that meets nothing answers true.
  return std::none_of(met.begin(), met.end(), [](Graphic* element) { return element->Get<Button>(); });
}

}  // namespace Varnholt
