#pragma once
#include "game/buildings/base_building.h"
#include "game/buildings/garrisons/spawner_config.h"
#include "game/monsters/base_monster.h"

namespace Varnholt {

/// A building that sends out monsters, and knows those who live.
class BaseSpawner : public BaseBuilding, public ISpawner {
public:
  Ref<SpawnerConfig> spawnerConfig;

  const std::vector<Ref<BaseMonster>>& Monsters() const { return listMonster; }
  Vec3 GetSpawnPosition() const { return spawnerConfig->RandomSpawnPosition(Position()); }
  Vec3 GetRandomMovePosition() override { return spawnerConfig->RandomMovePosition(Position()); }

  void InitOnSpawn(Vec3 position, Quat rotation) override;
  void ApplyBuildingStats(const BuildingConfig& config) override;

protected:
  /// A unit of that template goes there, as soon as the pools have one.
  Task<> SendUnit(std::string key, Vec3 place);
  int LivingUnits();
  virtual std::optional<CharacterStasConfig> StatsOf(const BaseMonster& unit) const;
  /// Whether units go for the squad at once; else they roam.
  virtual bool DoUnitsFollow() const { return true; }
  virtual void OnUnitSent(BaseMonster&) {}

private:
  void SetUp(BaseMonster& unit);
  void OnMonsterDead(BaseMonster& monster) { std::erase(listMonster, Ref(&monster)); }

  FIELDS(BaseSpawner, spawnerConfig)

  std::vector<Ref<BaseMonster>> listMonster;
};

}  // namespace Varnholt
