#pragma once
#include "engine/audio/clip.h"
#include "engine/base/map.h"
#include "game/core/singleton.h"

namespace Varnholt {

class BackgroundMusicController;
class MusicChange;

/// Plays every sound effect by the event it belongs to, and passes on what concerns the music.
class SoundManager : public FastSingleton<SoundManager> {
public:
  static constexpr float DEFAULT_SOUND_VOLUME = 0.2f, DEFAULT_MUSIC_VOLUME = 0.3f;

  /// Gives the channel it plays on; none is used up while effects are switched off.
  int PlaySingleSound(const std::string& type, float vol = DEFAULT_SOUND_VOLUME, float pitch = 1);
  void StopSound(int channel);
  /// Never twice in quite the same pitch. Nothing without a name or a manager.
  static void PlayVaried(const std::string& type, float vol);

  // The sounds of menus are ready from the start, those of battles between these two calls.
  void LoadBattleSfx();
  void UnloadBattleSfx();
  /// One that only some battles need: it is there until the end of this one.
  void LoadBattleSound(const std::string& file);
  /// Any others: the values are names of files.
  void LoadSfx(const Map<std::string, std::string>& files);
  void UnLoadSfx(const Map<std::string, std::string>& files);

  // Menus.
  void PlayButtonSound(bool isPositive);
  void PlayButtonSound2(bool isPositive);
  void PlayButtonX() { PlaySingleSound("GEN_ButtonX_01.ogg"); }
  void PlayChestOpen() { PlaySingleSound("GEN_ChestOpen_01.ogg"); }
  void PlayUpgradeFail() { PlaySingleSound("GEN_UpgradeFail_01.ogg"); }
  void PlayUpgrade() { PlaySingleSound("SFX_BuildingScene_Upgrade_01.ogg"); }
  void PlayCurrencyAwarded() { PlaySingleSound("SFX_CurrencyAwarded_01.ogg"); }
  void PlayEvolve() { PlaySingleSound("SFX_HeroDisplay_Evolve_01.ogg"); }
  void PlayEvolveFail() { PlaySingleSound("SFX_HeroDisplay_UpgradeEvolveFail_01.ogg"); }
  void PlayLevelUp() { PlaySingleSound("SFX_HeroDisplay_LevelUp_01.ogg"); }
  void PlayLevelUpFail() { PlaySingleSound("SFX_HeroDisplay_UpgradeLevelUpFail_01.ogg"); }
  void PlayLeaguePromotion() { PlaySingleSound("SFX_League_LeaguePromotion_01.ogg"); }
  int PlayCountdown() { return PlaySingleSound("SFX_Matchmaking_Countdown_01.ogg"); }
  int PlayOpenChest1(float bonusVolume) { return PlayLouder("SFX_Gacha_OpenChest_01.ogg", bonusVolume); }
  int PlayOpenChest2(float bonusVolume) { return PlayLouder("SFX_Gacha_OpenChest_02.ogg", bonusVolume); }
  /// A cell of a list of rewards; rising pitches make a run of many.
  void PlayRewardLands(bool isPrecious, float pitch) {
    PlaySingleSound(isPrecious ? "Reward_Precious.ogg" : "Reward_Lands.ogg", 0.25f, pitch);
  }
  void PlayHeroGathers() { PlaySingleSound("Hero_Gathers.ogg", 0.3f); }
  void PlayHeroLands() { PlaySingleSound("Hero_Lands.ogg", 0.4f); }
  void PlayHeroName() { PlaySingleSound("Hero_Name.ogg", 0.3f); }
  void PlayHammerSound1() { PlaySingleSound("hammer1.mp3"); }
  void PlayHammerSound2() { PlaySingleSound("hammer2.mp3"); }
  void PlayHammerSound3() { PlaySingleSound("hammer3.mp3"); }
  void PlayHammerSound();  // all three, one after the other

  // Battles.
  void PlayArrowRain() { PlaySingleSound("SFX_Battle_ArrowRain_01.ogg"); }
  void PlayArtilleryAttack() { PlaySingleSound("SFX_Battle_ArtileryAttack_01.ogg"); }
  void PlayAvengerShot() { PlaySingleSound("SFX_Battle_AvengerShot_01.ogg"); }
  void PlayBowAttack() { PlaySingleSound("SFX_Battle_BowAttack_01.ogg"); }
  void PlayBowImpact() { PlaySingleSound("SFX_Battle_BowImpact_01.ogg"); }
  void PlayBuildingBowAttack() { PlaySingleSound("SFX_Battle_BuildingBowAttack_01.ogg"); }
  void PlayBuildingBowImpact() { PlaySingleSound("SFX_Battle_BuildingBowImpact_01.ogg"); }
  void PlayBuildingDestroyed() { PlaySingleSound("SFX_Battle_BuildingDestroyed_01.ogg"); }
  void PlayCollectXp() { PlaySingleSound("SFX_Battle_CollectXP_01.ogg"); }
  void PlayDarkSummon() { PlaySingleSound("SFX_Battle_DarkSummon_01.ogg"); }
  void PlayDefeat() { PlaySingleSound("SFX_Battle_Defeat_01.ogg"); }
  void PlayExplosion() { PlaySingleSound("SFX_Battle_Explosion_01.ogg"); }
  void PlayFireAttack() { PlaySingleSound("SFX_Battle_FireAttack_01.ogg"); }
  void PlayFireBall() { PlaySingleSound("SFX_Battle_FireBall_01.ogg"); }
  void PlayFireImpact() { PlaySingleSound("SFX_Battle_FireImpact_01.ogg"); }
  void PlayGateOpen() { PlaySingleSound("Gate_Open.ogg"); }
  void PlayGateEnter() { PlaySingleSound("Gate_Enter.ogg"); }
  void PlayHeavyStrike() { PlaySingleSound("SFX_Battle_HeavyStrike_01.ogg"); }
  void PlayHolyFlame() { PlaySingleSound("SFX_Battle_HolyFlame_01.ogg"); }
  void PlayJusticeSword() { PlaySingleSound("SFX_Battle_JusticeSword_01.ogg"); }
  void PlayBattleLevelUp1() { PlaySingleSound("SFX_Battle_LevelUp_01.ogg"); }
  void PlayBattleLevelUp2() { PlaySingleSound("SFX_Battle_LevelUp_02.ogg"); }
  void PlayPowerStrike() { PlaySingleSound("SFX_Battle_PowerStrike_01.ogg"); }
  void PlayRewards() { PlaySingleSound("SFX_Battle_Rewards_01.ogg"); }
  void PlayShipDocking1() { PlaySingleSound("SFX_Battle_ShipDocking_01.ogg"); }
  void PlayShipDocking2() { PlaySingleSound("SFX_Battle_ShipDocking_02.ogg"); }
  void PlaySkeletonKingAttack() { PlaySingleSound("SFX_Battle_SkeletonKingAttack_01.ogg"); }
  void PlaySkeletonKingImpact() { PlaySingleSound("SFX_Battle_SkeletonKingImpact_01.ogg"); }
  void PlaySwordAttack() { PlaySingleSound("SFX_Battle_SwordAttack_01.ogg"); }
  void PlaySwordImpact() { PlaySingleSound("SFX_Battle_SwordImpact_01.ogg"); }
  void PlayTextFight() { PlaySingleSound("SFX_Battle_TextFight_01.ogg"); }
  void PlayUltimate() { PlaySingleSound("SFX_Battle_Ultimate_01.ogg"); }
  void PlayUltimateReady() { PlaySingleSound("SFX_Battle_UltimateReady_01.ogg"); }
  void PlayVictory() { PlaySingleSound("SFX_Battle_Victory_01.ogg"); }
  void PlayWingSlash() { PlaySingleSound("SFX_Battle_WingSlash_01.ogg"); }
  void PlayNextDialogue() { PlaySingleSound("SFX_NextDialogue.ogg"); }
  void PlayFlowerShoot() { PlaySingleSound("FlowerTower_Shoot.ogg"); }
  void PlayFlowerExplode() { PlaySingleSound("FLowerTower_Explode.ogg"); }
  void PlayOverchargeCast() { PlaySingleSound("Tesla_OverCharge Cast.ogg"); }
  void PlayLightningHit() { PlaySingleSound("Tesla_LigthingHit.ogg"); }
  void PlayTitanFall() { PlaySingleSound("Tesla_TitanFall.ogg"); }
  void PlayTeslaNormalAttack() { PlaySingleSound("Tesla_NormalAttack.ogg"); }
  void PlayStaticStormCast() { PlaySingleSound("Tesla_StaticStorm Cast.ogg"); }
  void PlayTitanFallExplode() { PlaySingleSound("Tesla_TitanFall Explode.ogg"); }
  void PlayElectricFieldCast() { PlaySingleSound("Tesla_ElectricField Cast.ogg"); }
  void PlayRicochetArrowHit() { PlaySingleSound("Lunar_RicochetArrow Hit.ogg", 0.8f); }
  void PlayRicochetArrowCast() { PlaySingleSound("Lunar_RicochetArrow Cast.ogg", 0.8f); }
  // What these two are given is how loud they play; their pitch never changes.
  void PlayLandmineCountdown(float pitch) { PlaySingleSound("SFX_Battle_LandmineCountdown_01.ogg", pitch); }
  void PlayStarPop(float pitch) { PlaySingleSound("SFX_Battle_StarPop_01.ogg", pitch); }

  // Music, see BackgroundMusicController.
  void PlayMusicBackground(const Ref<AudioClip>& clip, const Ref<MusicChange>& musicChange, bool loop);
  void PlayMusicBackground();
  void StopMusicBackground(const Ref<MusicChange>& musicChange);
  void StopMusicBackground();
  /// For music that nobody asked for with a MusicChange.
  void PlayAmbience(const Ref<AudioClip>& clip);
  void TurnMusicBackground(bool isOn);
  void TurnSfxBackground(bool isOn);

  /// The only finger on the screen came down in this frame, and on no button.
  bool IsPointerOverUINoButton() const;

  void OnWake() override;
  void OnStart() override;

private:
  int PlayLouder(const std::string& type, float bonus) { return PlaySingleSound(type, DEFAULT_SOUND_VOLUME + bonus); }
  Routine Hammer();

  Ref<BackgroundMusicController> backgroundMusicController;
  float intervalHammerSound = 0.5f;  // seconds
  FIELDS(SoundManager, backgroundMusicController, intervalHammerSound)

  int _currentChannel = 0;
  Set<std::string> ownSounds;  // of this battle
};

}  // namespace Varnholt
