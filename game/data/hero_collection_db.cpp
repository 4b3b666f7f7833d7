/*
 * Keeps the stat and skill tables of heroes and computes a hero's final stats and power from them.
 * Apply hands over the tables, and the lookups answer with pointers into them or with copies. For
 * power, GetHeroPower takes the level's stats with limit break cards applied, sums the bonuses of
 * the worn gear and passes both to the power formula. Hero ids and levels count from 1, so the
 * list lookups subtract 1 before indexing.
 */
#include "game/data/hero_collection_db.h"

#include "engine/base/log.h"
#include "game/data/cache_game_configs.h"
#include "game/data/hero_data.h"
#include "game/data/service_container.h"
#include "game/gear/gear_manager.h"
#include "game/roguelike/card_db.h"

namespace Varnholt {

namespace {

/// None outside the list.
template <class T>
const T* EntryOf(const std::vector<T>& list, int index) {
  // Callers pass id - 1 or level - 1, so an id or level of 0 arrives as -1 and must be refused
  // here as well as one past the end.
  return index >= 0 && index < int(list.size()) ? &list[index] : nullptr;
}

const BaseCard* CardOf(const std::string& slug) {
  for (const Ref<BaseCard>& card : ServiceContainer::instance->cardDb->HeroUpgradeCards())
    if (card && card->slug == slug) return card.Get();
  return nullptr;
}

/// What the cards of limit breaks make of a hero: factors grow by multiplying, rates by adding.
struct CardBonus {
  float damage = 1, health = 1, cooldown = 0, evasion = 0, crit = 0, block = 0;

  // A card counts for the first kind that matches. Null matches none, so a slug without a card
  // changes nothing. Two damage cards of 0.1 and 0.2 give 1.1 * 1.2 = 1.32, while two crit rates
  // of 0.05 give 0.1.
  void Add(const BaseCard* card) {
    if (auto* attack = dynamic_cast<const AttackDmgCard*>(card))
      damage *= 1 + attack->buffAtkDmg;
    else if (auto* cooldowns = dynamic_cast<const CooldownReduceCard*>(card))
      cooldown += cooldowns->percent;
    else if (auto* evade = dynamic_cast<const EvasionCard*>(card))
      evasion += evade->rate;
    else if (auto* critical = dynamic_cast<const CritRateCard*>(card))
      crit += critical->critRate;
    else if (auto* hp = dynamic_cast<const MaxHPCard*>(card))
      health *= 1 + hp->rate;
    else if (auto* shield = dynamic_cast<const BlockDmgCard*>(card))
      block += shield->percent;
  }
  CharacterStasConfig On(CharacterStasConfig stats) const {
    // Rounding up comes once, after all cards are multiplied: 101 health at a factor of 1.1 is
    // 111.1 and becomes 112. It also applies when no card was added, so 10.5 damage becomes 11.
    stats.dmg = std::ceil(damage * stats.dmg);
    stats.hp = std::ceil(health * stats.hp);
    stats.crit = crit + stats.crit;
    stats.blockRate = block + stats.blockRate;
    stats.evasion = evasion + stats.evasion;
    stats.cooldownReduce = cooldown + stats.cooldownReduce;
    return stats;
  }
};

}  // namespace

// Replaces every table, so pointers that the lookups gave out earlier must not be used after this
// call.
void HeroCollectionDB::Apply(Map<int, Levels> heroStats, std::vector<MultiArray<CharacterStasConfig>> rarityStats,
                             std::vector<MultiArray<CharacterStasConfig>> starStats,
                             std::vector<MultiArray<MultiArray<SkillData>>> skills,
                             Map<int, std::optional<SkillData>> awakeSkills) {
  heroStatsConfigs = std::move(heroStats);
  rarityStatsConfigs = std::move(rarityStats);
  starStatsConfigs = std::move(starStats);
  skillDatas = std::move(skills);
  awakeSkillDatas = std::move(awakeSkills);
}

std::optional<CharacterStasConfig> HeroCollectionDB::GetHeroStatsConfig(int id, int level) const {
  const Levels* levels = GetListHeroStatsConfigs(id);
  // The result is a clone and therefore has rarity Common and no classes, whatever the table says.
  if (const CharacterStasConfig* stats = levels ? EntryOf(*levels, level - 1) : nullptr) return stats->Clone();
  Log(std::string("Exception: ") + (levels ? "no such level" : "no such character") + ", id: " + std::to_string(id) +
      ", level: " + std::to_string(level));
  return {};
}

const HeroCollectionDB::Levels* HeroCollectionDB::GetListHeroStatsConfigs(int heroId) const {
  return heroStatsConfigs.Find(heroId);
}

std::vector<const CharacterStasConfig*> HeroCollectionDB::GetAllCharacterData() const {
  std::vector<const CharacterStasConfig*> all;
  // The first level stands for the hero; a hero with an empty list makes at() throw.
  for (const auto& [id, levels] : heroStatsConfigs) all.push_back(&levels.at(0));
  return all;
}

// Compares addresses, not contents: only a pointer into these tables, as from GetAllCharacterData,
// is found. A copy with equal numbers gives 0.
int HeroCollectionDB::GetIdHero(const CharacterStasConfig* config) const {
  for (const auto& [id, levels] : heroStatsConfigs)
    if (&levels.at(0) == config) return id;
  return 0;
}

std::optional<CharacterStasConfig> HeroCollectionDB::GetFinalStatsConfig(const HeroData* hero) const {
  if (!hero || hero->id <= 0) {
    LogError("Could not load data hero");
    return {};
  }
  std::optional<CharacterStasConfig> stats = GetHeroStatsConfig(hero->id, hero->level);
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(hero->id);
  // A hero with stats but no character entry keeps the plain stats of the level, without cards and
  // without the rounding up.
  if (!stats || !character) return stats;
  CardBonus bonus;
  // The steps build on each other: LB3 has just the first card, LB4 has both.
  if (hero->limitBreak >= GameLimitBreak::LB2) bonus.Add(CardOf(character->limitBreak2SkillSlug));
  if (hero->limitBreak >= GameLimitBreak::LB4) bonus.Add(CardOf(character->limitBreak4SkillSlug));
  return bonus.On(std::move(*stats));
}

// The hero must not be null, since its id is read before GetFinalStatsConfig gets to check the
// pointer. Id -1 is answered with 0 here and so logs no error.
int HeroCollectionDB::GetHeroPower(const HeroData* hero) const {
  if (CacheGameConfigs::Get().dontLoadConfigInEditor || hero->id == -1) return 0;
  const std::optional<CharacterStasConfig> stats = GetFinalStatsConfig(hero);
  if (!stats) return 0;
  BonusStasData bonus;
  // All gear is summed before the formula runs once. Its factors multiply each other, so powers
  // computed piece by piece wouldn't add up to the same number. Summon power stands outside the
  // formula and is added at the end.
  for (const auto& gear : GearManager::Instance()->GetGearByOwner(hero->id)) bonus = bonus + gear->LoadBonusStats();
  return WholePower(bonus.GetPower(hero->id, *stats) + stats->summonPower);
}

const CharacterStasConfig* HeroCollectionDB::GetRarityStatsConfig(int id, GameRarity rarity) const {
  // The outer list goes by id, the inner one by the number of the rarity: id 3 reads entry 2.
  const auto* rarities = EntryOf(rarityStatsConfigs, id - 1);
  return rarities ? EntryOf(rarities->arr, int(rarity)) : nullptr;
}

const HeroCollectionDB::Levels* HeroCollectionDB::GetListStarStatsConfigs(int id) const {
  const auto* stars = EntryOf(starStatsConfigs, id - 1);
  return stars ? &stars->arr : nullptr;
}

const SkillData* HeroCollectionDB::GetSkillData(int heroId, int skillId, int skillLevel) const {
  const SkillLevels* levels = GetAllSkillsData(heroId, skillId);
  return levels ? EntryOf(*levels, skillLevel - 1) : nullptr;
}

const HeroCollectionDB::SkillLevels* HeroCollectionDB::GetAllSkillsData(int heroId, int skillId) const {
  const auto* skills = EntryOf(skillDatas, heroId - 1);
  // Unlike hero and level, skillId counts from 0: hero 2, skill 0, level 3 reads entries 1, 0 and
  // 2.
  const auto* levels = skills ? EntryOf(skills->arr, skillId) : nullptr;
  return levels ? &levels->arr : nullptr;
}

const SkillData* HeroCollectionDB::GetAwakeSkill(int heroId, int) const {
  const std::optional<SkillData>* skill = awakeSkillDatas.Find(heroId);
  // A hero can lack the skill in two ways, by having no entry or by having an empty one; both give
  // null.
  return skill && *skill ? &**skill : nullptr;
}

}  // namespace Varnholt
