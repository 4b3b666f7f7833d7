/*
 * Turns the character table into what HeroCollectionDB works with. ApplyCharactersData goes
 * through the characters once and fills five containers: level stats and awake skills are keyed by
 * character id, while rarity stats, star stats and the other skills go by the character's place in
 * the table. Level, rarity and star rows pass through StatsOf, and skill rows through
 * UpdateGameCharacterSkillData. The collection gets everything in one call at the end, so an
 * exception before it leaves the collection untouched.
 */
#include "game/combat/attacks/skill_effect.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/startup/common_fields.h"
#include "game/startup/data_loader.h"

namespace Varnholt {

namespace {

using Levels = HeroCollectionDB::Levels;

/// The rows in ascending order of one of their fields; those alike stay as they were.
template <class Row, class Key>
std::vector<const Row*> InOrder(const std::vector<Row>& rows, Key Row::* key) {
  std::vector<const Row*> sorted;
  for (const Row& row : rows) sorted.push_back(&row);
  std::stable_sort(sorted.begin(), sorted.end(), [key](auto* a, auto* b) { return a->*key < b->*key; });
  return sorted;
}

template <class Row>
CharacterStasConfig StatsOf(const Row& row) {
  CharacterStasConfig stats;
  CopyCommonFields(stats, row);
  // From here on only fields that are named differently in row and stats need a line;
  // CopyCommonFields has done those that match.
  stats.dmg = row.attackDamage;
  stats.asp = row.attackSpeed;
  stats.range = row.attackRange;
  stats.spd = row.movementSpeed;
  stats.crit = row.criticalHitChance;
  stats.critDmg = row.criticalDamageMultilier;
  stats.evasion = row.dodgeChance;
  stats.hpRegeneration = row.healthRegeneration;
  return stats;
}

// The result goes by position, not by level number: rows for levels 4, 1 and 2 end up as level 1
// at 0, level 2 at 1 and level 4 at 2.
Levels LevelsOf(const GameCharacterConfig& character) {
  Levels levels;
  for (const GameCharacterLevelStatConfig* row : InOrder(character.levelStats, &GameCharacterLevelStatConfig::level)) {
    CharacterStasConfig& stats = levels.emplace_back(StatsOf(*row));
    stats.initialRarity = character.initialRarity;
    stats.expDrop = character.expDrop;
  }
  return levels;
}

template <class Row, class Key>
MultiArray<CharacterStasConfig> ShortStatsOf(const std::vector<Row>& rows, Key Row::* key) {
  MultiArray<CharacterStasConfig> stats;
  for (const Row* row : InOrder(rows, key)) stats.arr.push_back(StatsOf(*row));
  return stats;
}

MultiArray<MultiArray<SkillData>> SkillsOf(int place, const GameCharacterConfig& character) {
  MultiArray<MultiArray<SkillData>> skills;
  for (const auto* skill : InOrder(character.skills, &GameCharacterSkillConfig::internalCharacterSkillId)) {
    // AwakeSkillOf delivers this one separately, so positions in the result count only the other
    // skills.
    if (skill->skillType == GameHeroSkillType::Awake) continue;
    MultiArray<SkillData>& levels = skills.arr.emplace_back();
    for (const auto* level : InOrder(skill->levels, &GameCharacterSkillLevelConfig::level))
      levels.arr.push_back(DataLoader::UpdateGameCharacterSkillData(place, *level, *skill));
  }
  return skills;
}

std::optional<SkillData> AwakeSkillOf(int place, const GameCharacterConfig& character) {
  // The first awake skill counts, with the first of its level rows as the table has them,
  // unsorted. One without rows makes at() throw.
  for (const GameCharacterSkillConfig& skill : character.skills)
    if (skill.skillType == GameHeroSkillType::Awake)
      return DataLoader::UpdateGameCharacterSkillData(place, skill.levels.at(0), skill);
  return {};
}

}  // namespace

void DataLoader::ApplyCharactersData(const std::vector<GameCharacterConfig>& characters) {
  Map<int, Levels> stats;
  std::vector<MultiArray<CharacterStasConfig>> rarities, stars;
  std::vector<MultiArray<MultiArray<SkillData>>> skills;
  Map<int, std::optional<SkillData>> awakeSkills;
  for (const GameCharacterConfig& character : characters) {
    // Works because character is a reference into the vector; for a copy the subtraction would
    // mean nothing.
    int place = int(&character - characters.data());
    stats[character.id] = LevelsOf(character);
    rarities.push_back(ShortStatsOf(character.rarityStats, &GameCharacterRarityStatConfig::rarity));
    stars.push_back(ShortStatsOf(character.starStats, &GameCharacterStarStatConfig::star));
    skills.push_back(SkillsOf(place, character));
    awakeSkills[character.id] = AwakeSkillOf(place, character);
  }
  HeroCollectionDB::instance->Apply(std::move(stats), std::move(rarities), std::move(stars), std::move(skills),
                                    std::move(awakeSkills));
}

SkillData DataLoader::UpdateGameCharacterSkillData(int idxHero, const GameCharacterSkillLevelConfig& level,
                                                   const GameCharacterSkillConfig& skill) {
  SkillData data;
  CopyCommonFields(data, level);
  data.id = skill.internalCharacterSkillId;
  data.skillType = skill.skillType;
  data.skillName = skill.name;
  // The place counted from one, not the character's id: the third row has idxHero 2 and gets 3.
  data.heroId = idxHero + 1;
  return data;
}

}  // namespace Varnholt
