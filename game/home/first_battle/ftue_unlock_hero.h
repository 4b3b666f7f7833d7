#pragma once
#include "game/core/singleton.h"

namespace Engine {
class CameraGroup;
class ClipPlayer;
}  // namespace Engine

namespace Varnholt {

class BaseHeroController;
class BossSpawner;
class Cage;
class ShowBlackFade;
class SkeletonKingBossController;
enum class DeathType : int;

/// The script of the first chapter's last stage. Whoever would die first, hero or King: behind a black curtain both
/// take their places, the hero finishes him in three blows, and a second hero is freed.
class FtueUnlockHero : public FastSingleton<FtueUnlockHero> {
public:
  bool hasShowed = false;  // the end has begun, which it does once

  /// The hero or the King would die now. Nothing on other stages.
  static void CheckToShowBattleTut();
  /// Nothing comes between any more: no card, no banner.
  static bool IsEnding() { return instance && instance->hasShowed; }
  /// The hero's ultimate belongs to the scene: no banner comes between.
  static bool HidesUltimateBanner() { return instance && instance->isStagingUltimate; }

  // For the clips of its stage.
  void CallBoss();
  void ShowUI();
  void RescuseLunar();

  // During the finish.
  void OnHitBoss();
  void OuttroCameraPlay(DeathType deathType);

  void OnStart() override;
  void OnFrame() override;

private:
  Routine HideBarOfCaptive();
  Routine BeginIntro();
  Routine MarkFighters();
  BaseHeroController* Hero() const;
  SkeletonKingBossController* King() const;
  void ShowEnd();
  void TakePlaces();
  void CallOffEnd();
  void PrepareKing(SkeletonKingBossController& king);
  void PrepareHero(BaseHeroController& hero);
  Routine OpenCurtain();
  void BeginFinish();
  void FocusRescue();
  void UnlockLunar();
  Routine EndFilm();

  Ref<BossSpawner> bossSpawner;
  Ref<Node> targetPositionPlayer, targetPositionBoss;
  Ref<ShowBlackFade> showBlackFade;
  Ref<Node> virtualCamera;       // sees the finish
  Ref<CameraGroup> targetGroup;  // what that looks at
  float timeDelayFadeOut = 0.8f;
  Ref<Cage> cage;
  float delayStartFocusRescureLunar = 2, delayShowUnlockLunar = 1;
  Ref<ClipPlayer> introTimeline;  // begins when the curtain opens
  Ref<Node> outroTimeline;
  Ref<Node> bossFinishCamera;  // sees the cage
  float bossHPAtEndTut = 5;
  int numHitBossInOuttro = 0;
  float aspBuffAtEndBattle = 0.65f;  // factor on the seconds between his attacks
  float distanceKnockBackBoss = 2, timeKnockbackBoss = 0.5f;
  FIELDS(FtueUnlockHero, hasShowed, bossSpawner, targetPositionPlayer, targetPositionBoss, showBlackFade, virtualCamera,
         targetGroup, timeDelayFadeOut, cage, delayStartFocusRescureLunar, delayShowUnlockLunar, introTimeline,
         outroTimeline, bossFinishCamera, bossHPAtEndTut, numHitBossInOuttro, aspBuffAtEndBattle, distanceKnockBackBoss,
         timeKnockbackBoss)
  METHODS(FtueUnlockHero, CallBoss, ShowUI, RescuseLunar, FocusRescue, UnlockLunar)

  bool isStagingUltimate = false;
};

}  // namespace Varnholt
