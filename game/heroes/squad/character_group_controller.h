#pragma once
#include "game/core/singleton.h"
#include "game/heroes/squad/battle_hero_factory.h"

namespace Engine {
class Joystick;
class Particles;
class Renderer;
}  // namespace Engine

namespace Varnholt {

/// The squad. While the joystick is held, all heroes walk where it points; released, each fights alone and comes back
/// to a slot around this object, which looks where the squad last went.
class CharacterGroupController : public FastSingleton<CharacterGroupController> {
public:
  CharacterGroupConfig& Config() const { return *config; }
  BattleHeroFactory& GetBattleHeroFactory() const { return *battleHeroFactory; }
  const Heroes& ListHeroesAll() const { return battleHeroFactory->ListHeroes(); }
  Heroes ListHeroesNoNpc() const;
  Heroes GetAllHeroAlive() const { return battleHeroFactory->GetAllHeroAlive(); }
  int GetNumHeroAlive() const { return battleHeroFactory->GetNumHeroAlive(); }
  BaseHeroController* Leader() const { return battleHeroFactory->Leader(); }
  BaseHeroController* LeaderVirtual() const { return battleHeroFactory->LeaderVirtual(); }
  bool IsFactoryInited() const { return battleHeroFactory->Inited(); }
  /// As far as the stick is pushed; zero when it is released.
  Vec3 InputDirection() const { return inputDirection; }
  /// Not for an empty list.
  static Vec3 GetCenterOfHeroes(const Heroes& listHeroes);

  /// At the start of a map. Half a second later the heroes can walk, and the joystick shows, unless the ship is still
  /// under way or a boss is being introduced: then it waits for that.
  void SetStartPos(Vec3 pos);
  /// All of them around that place, at once.
  void Assemble(Vec3 pos);
  void ForceSetCamFollowTarget(Vec3 pos);
  void ToggleJoystick(bool isOn);
  /// The heroes' own; the squad's scan goes on either way.
  void ToggleAttackChecker(bool isShow);
  /// Until the next toggle.
  void HideScan();
  void HideAllHeroVisual() { battleHeroFactory->HideAllHeroVisual(); }
  void CheckAndShowAllHero() { battleHeroFactory->CheckAndShowAllHero(); }
  void SetAgentState(bool state) { battleHeroFactory->SetAgentState(state); }
  void AddOrRemoveHeroToTeam(int id) { battleHeroFactory->AddOrRemoveHeroToTeamInCheat(id); }
  void BuffMoveSpdToTeam(float percentBuff);
  void CheatMaxSpeed();

  void OnWake() override;
  void OnFrame() override;

private:
  void OnBattleStateChange();
  void DetectEnemies();
  void MakeSafe();
  void PaintMarker(Color color);
  bool AreAllStunned() const;
  void ReadInput();
  void OnRelease();
  BaseHeroController* OnlyHeroAlive() const;
  void TeleportToOnlyHeroPoint();
  void UpdateGroupMoving();
  void FollowVirtualLeader();
  void UpdateWhenNotControl();
  void MoveToCurrentTargetPos();
  void SetAgentStateOfLeader(bool state);
  void CenterOn(Vec3 pos);
  Routine HoldStill(Vec3 pos);

  Ref<CharacterGroupConfig> config;
  Ref<BattleHeroFactory> battleHeroFactory;
  Ref<CharacterAttackChecker> attackChecker;  // the scan
  Ref<Node> camFollowTransform;
  float followSpeed = 0, followSpeedWhenNotControl = 0;  // how fast that point glides after the squad
  Ref<Particles> groupPositionParticle;                  // marks where the stick was released
  bool isUpdateWhenNotControl = false;                   // the middle follows the heroes into their fights
  FIELDS(CharacterGroupController, config, battleHeroFactory, attackChecker, followSpeed, followSpeedWhenNotControl,
         camFollowTransform, groupPositionParticle, isUpdateWhenNotControl)
  METHODS(CharacterGroupController, AddOrRemoveHeroToTeam, BuffMoveSpdToTeam, CheatMaxSpeed)

  Ref<Joystick> joystick;
  Ref<Renderer> attackCheckerRenderer;
  Vec3 inputDirection{0};
  Vec3 currTargetDestination{0};  // of the camera
  bool isControlling = false;
  RoutineHandle holdingStill;
};

}  // namespace Varnholt
