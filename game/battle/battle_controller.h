#pragma once
#include "engine/assets/asset.h"
#include "engine/events/shared.h"
#include "game/battle/battle_mode.h"
#include "game/core/singleton.h"

namespace Engine {
class Particles;
}

namespace Varnholt {

class BaseBuilding;
class BaseHeroController;
class BaseMonster;
class BattleEventLogging;
class BattleSettlement;
class CameraPositionClamp;
class MapConfig;
struct VnUserProfile;
enum class CampaignMapType : int;

ENUM(BattleState, LOADING, PLAYING, WAIT_REVIVAL, END)

/// Leads a battle of any kind from stage to stage and to its end; what listened to the battle is forgotten with it.
class BattleController : public FastSingleton<BattleController> {
public:
  using Squad = std::vector<Ref<BaseHeroController>>;

  BattleMode battleMode = BattleMode::Campaign;
  BattleState battleState = BattleState::LOADING;
  int currentLevel = 0;        // of the squad, as the bar shows it
  bool isNewStartGame = true;  // no stage of the campaign has begun in this battle
  bool isNewEndGame = false;   // this stage has ended
  bool hasGate = false;        // and its gate is open
  bool hasRevived = false;     // the squad gets up once in a battle
  bool endGameByClearMonsters = false, endGameByClearBuildings = false, isInDefender = false;
  std::vector<Ref<BaseMonster>> listMonsters;  // that live
  std::vector<Ref<BaseBuilding>> buildings;    // that `CheckLevel` found
  Event<> onBattleStart;                       // each listener runs once
  std::function<void()> onClearMonsters;       // whenever the last one has gone
  Ref<Node> rubbleParentTransform;             // emptied between stages
  Ref<MapConfig> mapConfig;
  Ref<BattleSettlement> settlement;
  Ref<CameraPositionClamp> cameraPositionClamp;  // of the battle's camera
  FloatReference buildingDamagedAmountReference, totalBuildingHPReference;
  AssetId<Node> bossIntroRef;

  // For reports.
  Ref<BattleEventLogging> battleEventLogging;
  std::string chapterId;    // tells this battle from all others
  std::string abilityList;  // the cards picked: "a,b"
  int gameNumber = 0;       // of stages that were begun on this device before this one
  int killCountWave = 0;    // in this battle, without those of the run that it continues
  int rerollCount = 0;      // used
  float timePlay = 0;       // seconds of this stage
  float totalTimePlay = 0, timeLoading = 0, movingDuration = 0;
  Map<std::string, int> listTower, listUnit;
  Map<std::string, float> listTowerDmg, listUnitDmg;

  // Outside a battle all of these are false.
  static bool IsGameLoading() { return instance && instance->battleState == BattleState::LOADING; }
  static bool IsGamePlaying() { return instance && instance->battleState == BattleState::PLAYING; }
  /// Also from the gate until the next stage loads.
  static bool IsGameEnd() { return instance && instance->battleState == BattleState::END; }
  static bool IsGameOver() { return instance && instance->isGameOver; }
  /// Won, lost or quit.
  static bool IsDecided() { return HasResult() || (instance && instance->hasQuit); }
  static bool HasResult() { return instance && !instance->hasQuit && (instance->isWon || instance->isGameOver); }
  /// The player, who stands as before until the battle is left, also when it has paid by then. None where nobody plays.
  static const VnUserProfile* Standing();
  static bool IsNewEndGame() { return instance && instance->isNewEndGame; }
  static bool IsMode(BattleMode mode) { return instance && instance->battleMode == mode; }
  /// In the campaign, on a stage of that kind.
  static bool IsStage(CampaignMapType mapType);
  static bool IsCheatMode() { return IsMode(BattleMode::CHEAT); }
  static bool IsUseFtueConfig() { return false; }
  static bool IsBlockUsingSkillAfterChooseCard() { return instance && instance->isBlockUsingSkill; }
  static bool IsAddConsumeableCard();

  // ---- the squad; it is empty where there is none
  /// With those that joined on the way, and the dead.
  static const Squad& ListHeroesAll();
  static Squad ListHeroesNoNPC();
  static bool HasHeroDie();
  static bool IsAllHeroDie();
  static bool HasReachMaxBuffSpeed();
  static bool HasReachMaxBuffAtkSpeed();
  static bool HasReachMaxCritDmgStack();
  /// Of the living; where the squad stands when nobody lives.
  Vec3 GetHeroesCenterPoint() const;
  void AddAbilityList(const std::string& cardId);
  void BlockUsingSkillAfterChooseCard();

  // ---- its opponents
  void AddListMonster(BaseMonster& monster);
  /// Takes it off the list, which may end the stage.
  void KillMonster(BaseMonster& monster);
  void PlayDefeatVFX(Vec3 position);
  int KillCount() const { return killCount; }
  void SetKillCount(int count);
  /// Once the map stands: finds its buildings, and sums their health.
  void CheckLevel();
  void DestroyBuilding();
  void UpdateBuildingObjective();
  int GetTotalBuilding() const { return totalBuilding; }
  int GetDestroyedBuilding() const { return destroyedBuilding; }
  int GetBuildingLeft() const { return totalBuilding - destroyedBuilding; }
  bool IsLastBuilding() const { return GetBuildingLeft() == 1; }
  void AddUnitToList(const std::string& nameUnit) { ++listUnit[nameUnit]; }
  void AddTowerToList(const std::string& nameTower) { ++listTower[nameTower]; }
  void AddDmgUnitToList(const std::string& nameUnit, float dmg) { listUnitDmg[nameUnit] += dmg; }
  void AddDmgTowerToList(const std::string& nameTower, float dmg) { listTowerDmg[nameTower] += dmg; }

  /// Tells the listeners of the state.
  void ChangeGameState(BattleState state);

  // ---- battle_controller_start.cpp: a stage begins
  /// Of a run that is continued: its level, experience and loot.
  void LoadOldData();
  /// The relics pay out after a moment; the stage waits for `CompletedApplyRelicCardEffect`.
  Task<> CheckApplyBattleStartCardRelicEffect();
  bool CompletedApplyRelicCardEffect() const { return completedApplyRelicCardEffect; }
  /// Whoever lay there when the battle began has yet to get what they pay out.
  void ApplyRelicEffectToRisen();
  /// After the story, if it has something to say.
  void CheckShowStartGame();
  Task<> ShowStartGame();
  /// The fight begins; a run that is continued gets its cards and kills back.
  void ChangeToPlaying();

  // ---- battle_controller_end.cpp: a stage ends
  /// It is won, once: whatever still fights is swept away, and the gate opens or the battle is won.
  void CallEndGame();
  /// All of them, also who stands on the map itself.
  void SweepMonsters();
  /// As if its last stage were won, whichever is played.
  void ForceCallEndGame() { EndStage(true); }
  void AllHeroImmortalWhenVictory();
  void DestroyAllStuffWhenVictory();
  void NextRound();
  void ShowGate();
  void ShowBannerNextRound();
  /// The squad has walked into the gate.
  void CheckAndNextRound();
  void SaveBattleData();
  /// The whole squad has fallen. Whatever wins the battle in the same frame has won it.
  void LoseSquad();
  /// It is offered to get up, unless it did so before. Between stages that waits for the next one.
  void CheckRevive();
  /// The last boss has fallen, which nothing undoes: what that wins is kept before the stage ends.
  void SettleDueVictory();
  /// The first battle ends with a second hero.
  void ShowUnlockLunar();
  // A battle ends once, in one of these ways.
  void RaiseVictoryEvent();
  void GameOver();
  /// Without a result.
  void Quit();

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  void AllowUsingSkill() { isBlockUsingSkill = false; }
  void MinusBuildingHP(int damage);

  void ApplyRelicEffect();
  void PrepareStage();
  void AnnounceStage();
  void ContinueRun();

  void EndStage(bool isLastRound);
  void CheckLastRound(bool isLastRound);
  Routine IECollectOrbs();
  void UnloadPreviousMapStuff();
  void EnterNextStage();
  Routine LoseAfterFrame();
  Routine SettleAfterFrame();
  void OpenPopupRevive();
  void Victory();
  void Loose();
  void CloseBattle(bool hasLost) const;
  void ExportAPMData() const;

  Ref<GameEvent> onBattleProgressUpdate;
  Ref<Particles> nextRoundVfx;
  Ref<Node> defeatVFX, prefabsGate;
  int delayActivateRelicCard = 1000;  // milliseconds
  FIELDS(BattleController, battleMode, rubbleParentTransform, mapConfig, buildingDamagedAmountReference,
         totalBuildingHPReference, bossIntroRef, onBattleProgressUpdate, nextRoundVfx, defeatVFX, prefabsGate,
         delayActivateRelicCard)
  METHODS(BattleController, ChangeToPlaying, CallEndGame, ForceCallEndGame, GameOver, ShowGate, ShowBannerNextRound,
          OpenPopupRevive, AllowUsingSkill)

  bool isWon = false, isGameOver = false, hasQuit = false, isBlockUsingSkill = false, isStarting = false;
  bool hasFreedLunar = false;
  bool hasApplyRelicBonusCardEffect = false, completedApplyRelicCardEffect = false, hasShowDialog = false;
  int killCount = 0, totalBuilding = 0, destroyedBuilding = 0;
};

}  // namespace Varnholt
