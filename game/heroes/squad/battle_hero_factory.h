#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Varnholt {

class BaseHeroController;
class CharacterAttackChecker;
class CharacterGroupConfig;
class HeroDataManager;
struct HeroDataBattle;

using Heroes = std::vector<Ref<BaseHeroController>>;

/// Brings the player's team into a battle, gives the living their slots, and decides what a hero's death means.
class BattleHeroFactory : public Component {
public:
  using OnInit = std::function<void(BaseHeroController&)>;

  /// In the order in which they came, the dead and those who joined on the way too.
  const Heroes& ListHeroes() const { return heroes; }
  Heroes GetAllHeroAlive() const;
  int GetNumHeroAlive() const;
  BaseHeroController* GetHeroNPCInTeam(int id) const;
  /// Whom monsters go after: the first who lives, or none.
  BaseHeroController* Leader() const;
  /// Walks ahead unseen, where the squad is steered.
  BaseHeroController* LeaderVirtual() const { return leaderVirtual.Get(); }
  int NumHero() const { return numHero; }
  int NumHeroDie() const { return numHeroDie; }
  /// The team is there, and the squad may move.
  bool Initialized() const { return initialized; }
  /// The heroes have been shown.
  bool Inited() const { return inited; }

  Task<> InitHeroes();
  /// One who can't be loaded stays out, with a line in the log.
  Task<> SpawnHero(int id, int level, GameLimitBreak limitBreak, int total, int index);
  /// A hero who is not yet of the squad. Throws when that can't be loaded, or the battle is gone meanwhile.
  Task<BaseHeroController*> InstantiateHero(int id, int level, GameLimitBreak limitBreak, Ref<Node> parent,
                                            bool isNPC = false, OnInit onInit = {});
  void AddHero(BaseHeroController& hero);

  void HeroDie(BaseHeroController& hero);
  void HeroRevival();
  void EndFightWhenAllFell();
  void ReCalculateFormationPosition();

  /// Once the team is there, and as a continued run left it.
  Task<> CheckAndShowAllHero();
  void CheckLoadOldHeroData();
  void LoadOldData();
  void SetPreviousHeroState(const HeroDataBattle& data, BaseHeroController& hero);
  void HideAllHeroVisual();
  void ShowAllHeroVisual();
  bool AreHeroesShown() const { return areHeroesShown; }
  void SetAgentState(bool state);
  void SetGroupPos(Vec3 pos);
  Task<> SetToPvpMapStartPosition();

  // For developers.
  Task<> AddHeroToTeamInCheat(int id);
  void AddOrRemoveHeroToTeamInCheat(int id);
  void RemoveHeroFromTeam(int index);
  void KillHeroArthur() { Kill(0); }
  void KillLunar() { Kill(1); }
  void KillAriel() { Kill(2); }
  void DebugDistance();
  void ToggleAllAttackChecker();

  void OnWake() override;
  void OnStart() override { Begin(); }

private:
  Task<> Begin();
  Task<> ShowInCheatMode(Ref<BaseHeroController> hero);
  Task<> BringOnce(int id);
  void LeaveWithoutHeroes();
  void LogFirstHeroDie(const BaseHeroController& hero);
  Task<> FirstHeroDie(Ref<BaseHeroController> hero);
  void Kill(int index);

  Ref<CharacterGroupConfig> config;
  Ref<HeroDataManager> heroDataManager;
  Ref<CharacterAttackChecker> attackChecker;  // the squad's
  Ref<BaseHeroController> leaderVirtual;
  FIELDS(BattleHeroFactory, config, heroDataManager, attackChecker, leaderVirtual)
  METHODS(BattleHeroFactory, AddOrRemoveHeroToTeamInCheat, RemoveHeroFromTeam, KillHeroArthur, KillLunar, KillAriel,
          DebugDistance, ToggleAllAttackChecker)

  Heroes heroes;
  Set<int> onTheirWay;  // who was called by a tap and isn't there yet
  int numHero = 0, numHeroDie = 0;
  bool heroInitialized = false;  // the team is spawned
  bool initialized = false, inited = false, areHeroesShown = true;
  bool hasLoggedFirstDeath = false;
  bool hasApplyRelicRevivalEffect = false, isRelicRevivalPending = false;
  bool isShowAttackChecker = true;
};

}  // namespace Varnholt
