#pragma once
#include "game/battle/battle_mode.h"
#include "game/core/singleton.h"

namespace Varnholt {

class BaseHeroController;
class BattleEventLogging;

ENUM(BattleState, LOADING, PLAYING, WAIT_REVIVAL, END)

/// Leads a battle from its first wave to its end; what listened to the battle is forgotten with it.
class BattleController : public FastSingleton<BattleController> {
public:
  BattleMode battleMode = BattleMode::Campaign;
  BattleState battleState = BattleState::LOADING;
  int killCountWave = 0;
  int gameNumber = 0;       // of battles that were begun on this device before this one
  float timePlay = 0;       // seconds
  bool hasRevived = false;  // the squad gets up once in a battle
  std::string chapterId;    // tells this battle from all others in reports
  Ref<BattleEventLogging> battleEventLogging;

  // Outside a battle all of these are false.
  static bool IsGamePlaying() { return instance && instance->battleState == BattleState::PLAYING; }
  static bool IsGameEnd() { return instance && instance->battleState == BattleState::END; }
  static bool IsGameOver() { return instance && instance->isGameOver; }
  static bool IsMode(BattleMode mode) { return instance && instance->battleMode == mode; }
  static bool IsCheatMode() { return IsMode(BattleMode::CHEAT); }
  static bool IsBlockUsingSkillAfterChooseCard() { return instance && instance->isBlockUsingSkill; }

  /// With those that joined on the way, and the dead; empty without a squad.
  static const std::vector<Ref<BaseHeroController>>& ListHeroesAll();
  /// Of the living; where the squad stands when nobody lives.
  Vec3 GetHeroesCenterPoint() const;

  int KillCount() const { return killCount; }
  void SetKillCount(int count) { killCount = count; }

  /// Tells the listeners of the state.
  void ChangeGameState(BattleState state);
  /// The fight begins.
  void ChangeToPlaying();
  void BlockUsingSkillAfterChooseCard();
  /// The whole squad has fallen: it is offered to get up, unless it did so before.
  void CheckRevive();
  // A battle ends once, in one of these ways.
  void GameOver();
  /// Won: whatever still fights is swept away.
  void CallEndGame();
  void RaiseVictoryEvent();

  void GoHome();
  void Retry();

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  void OpenPopupRevive();
  void AllowUsingSkill() { isBlockUsingSkill = false; }
  void RememberLastChapter(bool hasLost) const;

  FIELDS(BattleController, battleMode)
  METHODS(BattleController, ChangeToPlaying, CallEndGame, GameOver, GoHome, Retry, OpenPopupRevive, AllowUsingSkill)

  bool isGameOver = false, isBlockUsingSkill = false;
  int killCount = 0;
};

}  // namespace Varnholt
