/*
 * Checks one level design record and returns the first fault as text, or an empty string. FaultOf
 * walks the lists in a fixed order through one DesignCheck, whose methods all end in Within or
 * write to the shared `fault`.
 */
#include "game/pve/level_design.h"

namespace Varnholt {

// Far beyond what any map holds.
constexpr int highestDesignLevel = 999, mostDesignedUnits = 500;
constexpr float highestDesignStat = 1e9f, farthestDesignPlace = 1000, smallestDesignScale = 0.05f,
                largestDesignScale = 20;

namespace {

/// Keeps the first fault. No comparison lets through what is not a number.
struct DesignCheck {
  std::string fault;

  void Within(const char* what, double value, double least, double most) {
    // Written as "not inside" rather than "outside", because NaN fails both comparisons and so
    // counts as a fault.
    if (fault.empty() && !(value >= least && value <= most)) fault = std::string(what) + " is out of range";
  }
  void Level(int level) { Within("a level", level, 1, highestDesignLevel); }
  void Count(size_t count) { Within("a count", double(count), 0, mostDesignedUnits); }
  void Vector(const char* what, SerializedVector3 vector, float least, float most) {
    for (float part : {vector.x, vector.y, vector.z}) Within(what, part, least, most);
  }
  void Place(SerializedVector3 place) { Vector("a place", place, -farthestDesignPlace, farthestDesignPlace); }
  void Stats(bool isUsed, const std::optional<CustomCharacterBaseStatConfigDto>& stats) {
    if (!stats) return;
    // Stats in use need at least 1 hp, while unused ones may stay at their default 0.
    Within("hp", stats->hp, isUsed ? 1 : 0, highestDesignStat);
    Within("dmg", stats->dmg, 0, highestDesignStat);
  }
  void Unit(const CustomCharacterStasConfigDto& one) {
    Level(one.level), Stats(one.isOverride, one.characterStasConfig);
  }
  void Unit(const CustomBuildingConfigDto& one) { Level(one.level), Stats(one.isOverride, one.buildingConfig); }

  template <class Record>
  void Placed(const std::vector<Record>& units) {
    // Precedes the loop on purpose: a list that is too long sets the fault and the loop stops at
    // its first unit, so the search for twins below handles at most 500 units.
    Count(units.size());
    for (const Record& one : units) {
      if (!fault.empty()) return;
      // Can't overwrite an earlier fault, since the line above has just found none.
      if (std::ranges::count(units, one.idx, &Record::idx) > 1) fault = "an idx is there twice";
      Unit(one);
      Place(one.position);
      Vector("a rotation", one.rotation, -360, 360);
      Vector("a scale", one.scale, smallestDesignScale, largestDesignScale);
    }
  }
  void Group(const SpawnGroupDto& group) {
    Level(group.level);
    // The lower bound is -1 because that value stands for the unit's own experience.
    Within("expDrop", group.expDrop, -1, highestDesignStat);
    Within("numSpawn", group.numSpawn, 0, mostDesignedUnits);
    Count(group.spawnPoints.size());
    for (const SerializedVector3& point : group.spawnPoints) Place(point);
    for (const SpawnEntryDto& entry : group.spawnEntries) Within("a weight", entry.weight, 0, highestDesignStat);
    for (const GuaranteedSpawnEntryDto& entry : group.guaranteedSpawnEntries) Place(entry.spawnPoint);
  }
};

}  // namespace

std::string FaultOf(const MapLevelDesignDto& record) {
  DesignCheck check;
  check.Placed(record.sceneBuildings);
  check.Placed(record.sceneMonsters);
  // These units have no idx and no place, so only level and stats are checked.
  for (const CustomCharacterStasConfigDto& one : record.spawnMonsters) check.Unit(one);
  for (const CustomBuildingConfigDto& one : record.spawnBuildings) check.Unit(one);
  for (const BossSpawnerDto& boss : record.bossSpawners) check.Level(boss.level);
  for (const SpawnGroupDto& group : record.spawnGroups) check.Group(group);
  return check.fault;
}

}  // namespace Varnholt
