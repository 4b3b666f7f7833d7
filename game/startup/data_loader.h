#pragma once
#include "game/data/character_configs.h"

namespace Varnholt {

struct SkillData;

/// Reads the configuration tables and hands each to those who need it.
struct DataLoader {
  /// Unknown names are left alone. Throws when the text doesn't fit the table, or nobody is there to take it.
  static void HandleConfig(std::string_view name, std::string_view jsonText);

  /// Gives the hero database the stats and skills of everybody who fights.
  static void ApplyCharactersData(const std::vector<GameCharacterConfig>& characters);
  static SkillData UpdateGameCharacterSkillData(int idxHero, const GameCharacterSkillLevelConfig& level,
                                                const GameCharacterSkillConfig& skill);
};

}  // namespace Varnholt
