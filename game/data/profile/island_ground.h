/// The ground of an island, told from its records alone: the backend judges bases that it never builds.
#pragma once
#include "game/data/profile/battle_records.h"

namespace Varnholt {

/// The cells that a variant of a part has: # always, ? unless its number is among those removed.
struct IslandModule : UpperCaseRecord {
  std::string id;
  ModuleType type = ModuleType::Castle;
  std::vector<std::string> plan;  // lines as seen from above
  FIELDS(IslandModule, id, type, plan)
};

class IslandGround {
public:
  // What a record may ask for: the ground to walk on and the sea are made for all that lies between its places.
  static constexpr float farthestPlace = 150;  // metres from the origin
  static constexpr size_t mostBridges = 16;

  IslandGround(const std::vector<IslandModule>& variants, const PlayerFormation& base);

  /// Whether a squad that lands there finds a castle, and a way to it.
  bool CanBeRaided() const { return castle && HasWayTo(*castle); }
  /// Whether ships land before its first cell, and a squad finds a way from there through all parts.
  bool HasWayThrough() const;
  /// The place itself, or the nearest one on a cell. None without any.
  std::optional<Vec2> Nearest(Vec2 place) const;

private:
  struct Area {
    Vec2 min, max;
    bool Touches(const Area& other) const;
  };
  /// The castle is placed by one of them, if it stands on that part.
  void AddCells(const IslandModule& variant, const PlayerMapModuleDto& module, std::optional<Int2> castlePlace);

  bool HasWayTo(size_t cell) const;

  std::vector<Area> cells, bridges;
  std::optional<size_t> castle;  // its cell
  std::vector<size_t> middles;   // one cell of each part
  bool isWhole = true;           // nothing in the records that a game would leave out
};

}  // namespace Varnholt
