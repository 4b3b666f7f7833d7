/// The states that only bosses have.
#pragma once
#include "game/monsters/states/base_monster_state.h"

namespace Varnholt {

/// Its entrance, during which nothing hurts it.
class IntroState : public BaseMonsterState {
public:
  /// It stands and waits for `StartPlayIntroAnim`.
  void StopPlayIntroAnim();
  void StartPlayIntroAnim() { stopIntroAnimFlag = false; }

  void Enter() override;
  void Tick() override;
  void Exit() override;
  void ResetForReuse() override { hasPlayIntroAnimation = stopIntroAnimFlag = false; }

private:
  FIELDS(IntroState)

  float timeIntroState = 0;     // when it ends
  float delayCallIntroEnd = 0;  // seconds that it stands after the clip
  bool hasPlayIntroAnimation = false, stopIntroAnimFlag = false;
};

/// It roars, and nothing hurts it meanwhile.
class RageState : public BaseMonsterState {
public:
  void Enter() override;
  void Tick() override;
  void Exit() override;

private:
  FIELDS(RageState)

  float timePlayRageAnimation = 0;
};

/// Keeps away from the squad until it has a skill to use.
class RetreatState : public BaseMonsterState {
public:
  void Enter() override { RandomTargetPos(); }
  void Tick() override;

private:
  void RandomTargetPos();

  FIELDS(RetreatState)

  std::optional<Vec3> targetPos;  // none while no hero lives
};

}  // namespace Varnholt
