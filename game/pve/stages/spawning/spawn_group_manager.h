#pragma once
#include "engine/events/event.h"
#include "game/monsters/base_monster.h"
#include "game/pve/stages/spawning/base_spawn_group.h"

namespace Varnholt {

class CampaignLand;

/// Runs the active groups below it one after the other: each comes when its time is up, or soon after the one before it
/// is cleared.
class SpawnGroupManager : public Component, public ISpawner {
public:
  static constexpr float delayBeforeSpawn = 1;  // seconds from the mark on the ground to the unit

  Ref<CampaignLand> Land;    // that it belongs to, if any
  bool alwaysChase = false;  // its monsters never give up, as on every stage of survival
  Event<> onAllGroupCleared;

  /// As soon as the groups are ready and the fight is on; only the first call counts.
  void StartSpawn();
  void StartNextSpawn(float delay);
  /// Those that have come stay.
  void StopAllGroupSpawnOnEndGame();
  /// Its land has woken: all go for the squad.
  void FollowCharacter();
  bool IsCleared() const { return _countCleared >= int(_spawnGroups.size()); }
  /// Of all its groups.
  BaseSpawnGroup::Tally GetTally() const;
  /// For each template, as many as any one group needs.
  Task<Map<std::string, int>> GetDictMonsterSizes() override;
  /// Says in the log what the first faulty group lacks.
  bool ValidateMap() const;
  Vec3 GetRandomMovePosition() override { return node->Position(); }

  // For its groups.
  /// Not once the stage has ended.
  static bool MaySpawn();
  void ShowIndicator(Vec3 place) const;
  void AddMonster(BaseMonster& monster) { _listMonsters.push_back(&monster); }
  void RemoveMonster(BaseMonster& monster) { std::erase(_listMonsters, Ref<BaseMonster>(&monster)); }
  void CheckEndSpawn();

  void OnWake() override;
  void OnStart() override;

private:
  bool AreGroupsReady() const;
  Routine Begin();
  Routine SpawnNext(float delay);

  FIELDS(SpawnGroupManager, alwaysChase)

  std::vector<Ref<BaseSpawnGroup>> _spawnGroups;
  std::vector<Ref<BaseMonster>> _listMonsters;  // that live, within a land
  Load<Node> _spawnIndicatorPrefab;
  int _idx = 0;  // of the next group
  int _countCleared = 0;
  bool hasBegun = false;
};

}  // namespace Varnholt
