/*
 * Answers look-ups in the stats and skill tables that Apply fills, and fetches the pictures and
 * models of heroes. The look-ups share At, so an id, rarity, skill or level outside a table comes
 * back as null or empty, not as an exception. A hero's power is built in steps: the row of its
 * level, then the cards of its limit breaks, then its gear. The pictures come from heroDataManager
 * instead, which gives an entry per hero, and the asset manager of the scene loads what the entry
 * refers to.
 */
#include "game/data/heroes/hero_collection_db.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/graphics/material.h"
#include "engine/graphics/textures/texture.h"
#include "engine/services/failure.h"
#include "game/core/scenes/in_scene_asset_manager.h"
#include "game/core/texts/localization_manager.h"
#include "game/data/heroes/hero_data.h"
#include "game/data/heroes/hero_data_manager.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/gear/gear_manager.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/neutral_cards.h"

namespace Varnholt {

namespace {

/// None outside the list.
template <class T>
const T* At(const std::vector<T>& list, int index) {
  // Ids and levels that count from 1 are passed in less one, so a 0 arrives as -1 and is turned
  // away here. The size is cast to int because a negative index compared with an unsigned size
  // would count as huge. The result points into the list and lasts no longer than its storage.
  return index >= 0 && index < int(list.size()) ? &list[index] : nullptr;
}

// Null for an unknown slug, which CardBonus::Add takes as no card.
const BaseCard* CardOf(const std::string& slug) {
  for (const Ref<BaseCard>& card : ServiceContainer::instance->cardDb->HeroUpgradeCards())
    if (card && card->slug == slug) return card.Get();
  return nullptr;
}

/// What the cards of limit breaks make of a hero: factors grow by multiplying, rates by adding.
struct CardBonus {
  // The starting values are neutral: a factor of 1 and a rate of 0 change nothing.
  float damage = 1, health = 1, cooldown = 0, evasion = 0, crit = 0, block = 0;

  void Add(const BaseCard* card) {
    // A dynamic_cast of null gives null, so a missing card falls through the whole chain, as does
    // a card of another kind. Two attack cards of 0.1 and 0.2 make damage 1.1 * 1.2 = 1.32, while
    // two evasion cards of the same size make 0.3.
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
  // Works on a copy, so the row in the table keeps its values. Damage and health are rounded up
  // after the factor: 101 damage at a factor of 1.1 is 111.1 and becomes 112. The rates are added
  // without rounding.
  CharacterStasConfig On(CharacterStasConfig stats) const {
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

// Level 1 is row 0 of the character's list. The caller gets a value, not a pointer into the table,
// so GetFinalStatsConfig can raise it freely. The log tells an unknown character from a level that
// its list doesn't have.
std::optional<CharacterStasConfig> HeroCollectionDB::GetHeroStatsConfig(int id, int level) const {
  const Levels* levels = GetListHeroStatsConfigs(id);
  if (const CharacterStasConfig* stats = levels ? At(*levels, level - 1) : nullptr) return stats->Clone();
  Log(std::string("Exception: ") + (levels ? "no such level" : "no such character") + ", id: " + std::to_string(id) +
      ", level: " + std::to_string(level));
  return {};
}

const HeroCollectionDB::Levels* HeroCollectionDB::GetListHeroStatsConfigs(int heroId) const {
  return heroStatsConfigs.Find(heroId);
}

std::vector<const CharacterStasConfig*> HeroCollectionDB::GetAllCharacterData() const {
  std::vector<const CharacterStasConfig*> all;
  // at(0) throws on an empty row, so each character in the table needs at least its first level.
  for (const auto& [id, levels] : heroStatsConfigs) all.push_back(&levels.at(0));
  return all;
}

// Compares addresses, not contents: only a pointer from GetAllCharacterData is recognised. A copy
// with equal values, such as GetHeroStatsConfig gives, yields 0.
int HeroCollectionDB::GetIdHero(const CharacterStasConfig* config) const {
  for (const auto& [id, levels] : heroStatsConfigs)
    if (&levels.at(0) == config) return id;
  return 0;
}

std::string HeroCollectionDB::GetSkillName(int heroId, int slot) {
  // Slots count from 0 but the text keys from 1, so slot 0 asks for the key with skill-1 in it.
  return Localized(Format("heroes-{0:00}-skill-{1}-name", {heroId, slot + 1}));
}

std::optional<CharacterStasConfig> HeroCollectionDB::GetFinalStatsConfig(const HeroData* hero) const {
  if (!hero || hero->id <= 0) {
    LogError("Could not load data hero");
    return {};
  }
  std::optional<CharacterStasConfig> stats = GetHeroStatsConfig(hero->id, hero->level);
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(hero->id);
  // Without a character there are no slugs to look up, so the plain stats of the level go back as
  // they are. Without stats the result is empty.
  if (!stats || !character) return stats;
  CardBonus bonus;
  // The two steps add up: a hero at LB4 has passed LB2 as well and gets both cards.
  if (hero->limitBreak >= GameLimitBreak::LB2) bonus.Add(CardOf(character->limitBreak2SkillSlug));
  if (hero->limitBreak >= GameLimitBreak::LB4) bonus.Add(CardOf(character->limitBreak4SkillSlug));
  return bonus.On(std::move(*stats));
}

int HeroCollectionDB::GetHeroPower(const HeroData* hero) const {
  // Id -1 stands for nobody and is sorted out here, before GetFinalStatsConfig would log an error
  // for it.
  if (CacheGameConfigs::Get().dontLoadConfigInEditor || (hero && hero->id == -1)) return 0;
  const std::optional<CharacterStasConfig> stats = GetFinalStatsConfig(hero);
  // This also covers a null hero, for whom GetFinalStatsConfig gives nothing, so hero can be
  // dereferenced below.
  if (!stats) return 0;
  const BonusStasData bonus = GearManager::Instance()->LoadBonusStats(hero->id);
  return WholePower(bonus.GetPower(hero->id, *stats) + stats->summonPower);
}

// The rarity's numeric value is the index within the row, so the rows must follow the order of the
// enum.
const CharacterStasConfig* HeroCollectionDB::GetRarityStatsConfig(int id, GameRarity rarity) const {
  const auto* rarities = At(rarityStatsConfigs, id - 1);
  return rarities ? At(rarities->arr, int(rarity)) : nullptr;
}

// The length of this list matters too: HeroCollectionManager::AscendHero takes it as the highest
// star.
const HeroCollectionDB::Levels* HeroCollectionDB::GetListStarStatsConfigs(int id) const {
  const auto* stars = At(starStatsConfigs, id - 1);
  return stars ? &stars->arr : nullptr;
}

// Hero 3, skill 0, level 1 reads skillDatas[2], then its entry 0, then row 0 of that.
const SkillData* HeroCollectionDB::GetSkillData(int heroId, int skillId, int skillLevel) const {
  const SkillLevels* levels = GetAllSkillsData(heroId, skillId);
  return levels ? At(*levels, skillLevel - 1) : nullptr;
}

const HeroCollectionDB::SkillLevels* HeroCollectionDB::GetAllSkillsData(int heroId, int skillId) const {
  const auto* skills = At(skillDatas, heroId - 1);
  const auto* levels = skills ? At(skills->arr, skillId) : nullptr;
  return levels ? &levels->arr : nullptr;
}

// The level plays no part, since the table has a single record per hero. Null covers both a hero
// who isn't in the table and one whose entry is empty.
const SkillData* HeroCollectionDB::GetAwakeSkill(int heroId, int) const {
  const std::optional<SkillData>* skill = awakeSkillDatas.Find(heroId);
  return skill && *skill ? &**skill : nullptr;
}

// ---- what they look like

const HeroDataEntry& HeroCollectionDB::EntryOf(int heroId) const {
  // The loaders below call this inside their coroutines, so the exception travels with the task to
  // whoever awaits it.
  if (const HeroDataEntry* entry = heroDataManager->GetEntryById(heroId)) return *entry;
  throw std::out_of_range("hero " + std::to_string(heroId) + " has no pictures");
}

const HeroDataEntry& HeroCollectionDB::EntryOrFirst(int heroId) const {
  return EntryOf(CheckHeroExist(heroId) ? heroId : 1);
}

// Takes the reference by value, so the move empties only this copy and the hero's entry can be
// loaded from again.
template <class T>
static Task<T*> Loaded(AssetId<T> reference) {
  return InSceneAssetManager::Instance()->LoadAssetAsync(std::move(reference));
}

// Asks for an entry with pictures, not for stats: a character in the stats table can still give
// false.
bool HeroCollectionDB::CheckHeroExist(int heroId) const { return heroDataManager->GetEntryById(heroId); }

Task<Node*> HeroCollectionDB::GetBannerUltimate(int heroId) {
  co_return co_await Loaded(EntryOf(heroId).ultimateVFXRef);
}
Task<Sprite*> HeroCollectionDB::GetIconHero(int heroId) {
  co_return co_await Loaded(EntryOrFirst(heroId).unlockIconRef);
}
Task<Sprite*> HeroCollectionDB::GetCooldownIconHero(int heroId) {
  co_return co_await Loaded(EntryOrFirst(heroId).cooldownIconRef);
}
Task<Sprite*> HeroCollectionDB::GetIconHeroInSkill(int heroId) {
  co_return co_await Loaded(EntryOrFirst(heroId).skillIconRef);
}
// Loads the same picture as GetIconHero, but no other hero stands in: an unknown id gives null and
// an error in the log.
Task<Sprite*> HeroCollectionDB::GetUnlockIconHero(int heroId) {
  if (CheckHeroExist(heroId)) co_return co_await Loaded(EntryOf(heroId).unlockIconRef);
  LogError(Format("Hero with ID {0} not found.", {heroId}));
  co_return nullptr;
}
Task<Sprite*> HeroCollectionDB::GetIconSkill(int heroId, int skillId) {
  // at throws when the hero has no icon for that skill, and the task fails.
  co_return co_await Loaded(EntryOf(heroId).skillIconRefs.at(skillId));
}
Task<Node*> HeroCollectionDB::GetHeroManagementRef(int heroId) {
  co_return co_await Loaded(EntryOf(heroId).heroManagementRef);
}
Task<Node*> HeroCollectionDB::GetHeroVictoryRef(int heroId) {
  // Has to come before EntryOf, which throws for an id without an entry.
  if (heroId == -1) co_return nullptr;
  co_return co_await Loaded(EntryOf(heroId).heroVictoryRef);
}
Task<Node*> HeroCollectionDB::GetHeroHomeRef(int heroId) {
  if (heroId == -1) co_return nullptr;
  co_return co_await Loaded(EntryOf(heroId).heroHomeRef);
}
Task<Node*> HeroCollectionDB::OrNone(Task<Node*> loading) {
  try {
    // The await must stay inside the try, because a failed task raises its exception here and not
    // where it was created.
    co_return co_await loading;
  } catch (...) {
    LogFailure("loading the model of a hero", std::current_exception());
    co_return nullptr;
  }
}
Task<Material*> HeroCollectionDB::GetGlowingMaterialRef(int heroId) {
  co_return co_await Loaded(EntryOf(heroId).glowingMatRef);
}
Task<Node*> HeroCollectionDB::GetUnlockVFXRef(int heroId) { co_return co_await Loaded(EntryOf(heroId).unlockVFXRef); }

}  // namespace Varnholt
