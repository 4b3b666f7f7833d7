#pragma once
#include "engine/assets/asset.h"
#include "engine/base/map.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class SpawnGroupManager;
struct SpawnGroupDto;

/// A unit that a group may send.
struct CacheRefRpgData {
  AssetId<Node> refe;
  int level = 1;
};

/// Units that come together, when the manager above them says so.
class BaseSpawnGroup : public Component {
public:
  int spawnGroupId = 0;  // within its map
  int level = 1;
  float autoSpawnTime = 0;  // seconds after the group before it, if that is not cleared sooner
  int expDrop = -1;         // of each unit; -1 is its own
  /// Once, with the seconds until the next group.
  std::function<void(float)> onGroupCleared;

  void Init(SpawnGroupManager& manager);
  bool IsDoneInit() const { return isDoneInit; }

  virtual void Spawn() {}
  /// Those that have come stay.
  virtual void StopSpawn() {}
  virtual Map<std::string, int> GetDictMonsterSizes() const { return {}; }
  /// Says in the log what it lacks.
  virtual bool ValidateMap(const std::string& /*nameGroup*/) const { return true; }

  // For the battle design.
  using CharacterIds = Map<std::string, int>;  // by the keys of templates
  /// 0 for a building.
  static int CharacterIdOf(const Node& model);
  virtual std::vector<CacheRefRpgData> GetCollectData() const { return {}; }
  virtual SpawnGroupDto ToSpawnDto() const;
  virtual void FromSpawnDto(const SpawnGroupDto& record, const CharacterIds& ids);

  struct Tally {
    int all = 0, come = 0, gone = 0;
    void operator+=(const Tally& more) { all += more.all, come += more.come, gone += more.gone; }
  };
  /// Of its units.
  const Tally& GetTally() const { return tally; }

protected:
  /// Logs an error when some are missing.
  bool CheckPoints(bool areAllThere, const std::string& nameGroup) const;
  bool CheckPoints(const std::vector<Ref<Node>>& points, const std::string& nameGroup) const;

  Ref<SpawnGroupManager> _spawnGroupManager;
  bool isDoneInit = false;
  Tally tally;

private:
  FIELDS(BaseSpawnGroup, level, autoSpawnTime, expDrop)
};

}  // namespace Varnholt
