#pragma once
#include "engine/routines/task.h"
#include "game/data/tables/building_configs.h"

namespace Varnholt {

struct BuildingConfig;
struct SkillData;

/// Reads the configuration tables and hands each to those who need it.
struct DataLoader {
  /// Unknown names are left alone. Throws when nobody is there to take the table, and, before anything is stored, when
  /// the text doesn't fit it or leaves it empty.
  /// With `dontLoadConfigInEditor` developers keep what their content says, as far as a table would change it.
  static void HandleConfig(std::string_view name, std::string_view jsonText, bool dontLoadConfigInEditor = false);

  /// Gives the hero database the stats and skills of everybody who fights.
  static void ApplyCharactersData(const std::vector<GameCharacterConfig>& characters);
  static SkillData UpdateGameCharacterSkillData(int idxHero, const GameCharacterSkillLevelConfig& level,
                                                const GameCharacterSkillConfig& skill);

  /// Gives the building catalogue its levels, as soon as the characters are known. What the catalogue lacks is left
  /// out.
  static Task<> ApplyBuildingData(std::vector<GameBuildingConfig> builds);
  static void ApplyBuildingData(BuildingConfig& level, const GameBuildingLevelConfig& remoteLevelConfig,
                                const std::vector<GameCharacterConfig>& characters);
};

}  // namespace Varnholt
