/*
 * Answers questions about the player's heroes and passes changes on to the service that keeps
 * them. Reads go through MyHeroes and Owned, which look at the shared list in
 * unlockedHeroCollectionData. The four upgrades follow one path: find the owned hero, check its
 * limit, let the service make the step, then report through the callbacks. That needs data with a
 * service in it, set by SetHeroCollectionData. The skill questions at the end depend only on the
 * hero levels listed in heroDetailConfig.
 */
#include "game/data/heroes/hero_collection_manager.h"

#include "engine/base/log.h"
#include "engine/graphics/quality.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/heroes/hero_detail_config.h"
#include "game/data/heroes/new_hero.h"
#include "game/data/profile/user_profile.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/data/tables/game_limit_break_config.h"

namespace Varnholt {

namespace {

constexpr int framesPerSecond = 60;

// Arguments are deduced from the callback alone; type_identity_t keeps the values out of it, so
// they simply convert to what the callback takes. An empty callback is skipped, where calling it
// would throw.
template <class... Arguments>
void Call(const std::function<void(Arguments...)>& callback, std::type_identity_t<Arguments>... arguments) {
  if (callback) callback(std::move(arguments)...);
}

/// By the skill's position.
const std::vector<SkillUpgradeData>& SkillUpgrades() {
  return ServiceContainer::instance->heroDetailConfig->skillsUpgradeData;
}

}  // namespace

// Takes over the service's own list, not a copy, when the service hands that out: records that it
// adds or replaces later then show up here too.
void UnlockedHeroCollectionData::LoadLocal() { listHero = managementService->LoadLocal(); }

void UnlockedHeroCollectionData::AddHeroData(std::shared_ptr<HeroData> data) {
  listHero = managementService->AddHeroData(std::move(data));
}

const HeroList& UnlockedHeroCollectionData::AddHeros(const std::vector<GameResource>& heroes) {
  for (const GameResource& hero : heroes) {
    const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(hero.id);
    // An id without a character still gives a hero, under a general name and at the lowest rarity
    // used here, so the list grows by one for each resource.
    AddHeroData(character ? NewHero(hero.id, character->name, character->initialRarity)
                          : NewHero(hero.id, "Hero", GameRarity::Common));
    PlayerPrefsData::SetNewHeroUnlocked(hero.id, true);
  }
  return *listHero;
}

void UnlockedHeroCollectionData::Save() { managementService->Save(); }
void UnlockedHeroCollectionData::DeletePlayerDataFile() { managementService->DeletePlayerDataFile(); }

void HeroCollectionManager::OnStart() {
  // Starts from the current settings so that only the frame rate changes.
  Quality quality = CurrentQuality();
  quality.framesPerSecond = framesPerSecond;
  SetQuality(quality);
}

// References got from MyHeroes before this belong to the old data and may not outlive it.
void HeroCollectionManager::SetHeroCollectionData(std::shared_ptr<UnlockedHeroCollectionData> data) {
  unlockedHeroCollectionData = std::move(data);
}

void HeroCollectionManager::ReloadProfile(const VnUserProfile& profile) {
  // An owned hero is changed in place, so whoever holds its record sees the new level, rarity and
  // star. This differs from the upgrades below, where the service puts a new record in the old
  // one's place. A hero that isn't in the list yet is appended first and then filled in the same
  // way.
  for (const PlayerHeroViewModel& remote : profile.heroes) {
    std::shared_ptr<HeroData> hero = Owned(remote.heroId);
    if (!hero) {
      hero = NewHero(remote.heroId, "", remote.rarity);
      unlockedHeroCollectionData->listHero->push_back(hero);
    }
    hero->level = remote.level;
    hero->rarity = remote.rarity;
    hero->star = remote.star;
  }
}

bool HeroCollectionManager::IsUnlockedHero(int id) const { return Owned(id) != nullptr; }

const HeroList& HeroCollectionManager::AddHero(const std::vector<GameResource>& heroes) {
  return unlockedHeroCollectionData->AddHeros(heroes);
}

bool HeroCollectionManager::IsFakeHero(int id) const {
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(id);
  // An id without a character counts as fake.
  return !character || character->fake;
}

bool HeroCollectionManager::IsLimitBreakHero(int id) const {
  return HeroDataExtensions::IsLimitBreakable(*GetHeroData(id));
}

// The record made for a hero who isn't owned is not put in the list, so changes to it are kept
// nowhere and the next call makes another.
std::shared_ptr<HeroData> HeroCollectionManager::GetHeroData(int id) const {
  std::shared_ptr<HeroData> hero = Owned(id);
  return hero ? hero : GenerateHeroData(id);
}

std::shared_ptr<HeroData> HeroCollectionManager::GenerateHeroData(int id) const {
  if (const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(id))
    return NewHero(id, character->name, character->initialRarity);
  // An unknown id is logged but still gives a record, so callers such as IsLimitBreakHero have
  // something to read.
  LogError("Could not find character with id: " + std::to_string(id));
  return NewHero(id, "", GameRarity::Common);
}

std::optional<CharacterStasConfig> HeroCollectionManager::GetFinalStats(int characterId) const {
  return HeroCollectionDB::instance->GetFinalStatsConfig(GetHeroData(characterId).get());
}

int HeroCollectionManager::GetMaxLevel(GameRarity rarity) const {
  return CacheGameConfigs::Get().GetHeroRarityLimitUpgradeConfig(rarity).maxLevel;
}

void HeroCollectionManager::LevelUpHero(int characterId, const std::function<void()>& onComplete,
                                        const std::function<void()>& onFailed) {
  const std::shared_ptr<HeroData> hero = Owned(characterId);
  // The highest level depends on the hero's rarity. At that level the service isn't asked at all.
  if (!hero || hero->level >= GetMaxLevel(hero->rarity)) return Call(onFailed);
  Call(Service().UpgradeHeroLevel(characterId) ? onComplete : onFailed);
}

void HeroCollectionManager::LimitBreakHero(
    int heroId, const std::function<void(GameLimitBreak, std::shared_ptr<HeroData>)>& onComplete,
    const std::function<void()>& onFailed) {
  const std::shared_ptr<HeroData> hero = Owned(heroId);
  if (!hero || hero->limitBreak >= GameLimitBreakConfig::HeroMaxLimitBreak) return Call(onFailed);
  // Noted before the service acts, since the callback reports the step from the old value to the
  // new record.
  const GameLimitBreak before = hero->limitBreak;
  const std::shared_ptr<HeroData> after = Service().UpgradeHeroLimitBreak(heroId);
  after ? Call(onComplete, before, after) : Call(onFailed);
}

void HeroCollectionManager::EvolveHero(int heroId,
                                       const std::function<void(GameRarity, std::shared_ptr<HeroData>)>& onComplete,
                                       const std::function<void()>& onFailed) {
  const std::shared_ptr<HeroData> hero = Owned(heroId);
  // Legendary is the last rarity, so there is nothing to evolve to.
  if (!hero || hero->rarity == GameRarity::Legendary) return Call(onFailed);
  const GameRarity before = hero->rarity;
  const std::shared_ptr<HeroData> after = Service().UpgradeHeroRarity(heroId);
  after ? Call(onComplete, before, after) : Call(onFailed);
}

void HeroCollectionManager::AscendHero(int characterId,
                                       const std::function<void(HeroData, std::shared_ptr<HeroData>)>& onComplete) {
  const std::shared_ptr<HeroData> hero = Owned(characterId);
  const auto* stars = HeroCollectionDB::instance->GetListStarStatsConfigs(characterId);
  // The star table has a row per star: with 5 rows, a hero at star 5 stays as it is. There is no
  // callback for failure, so every refusal here is silent.
  if (!hero || !stars || hero->star == int(stars->size())) return;
  // A full copy, not another pointer, so the old values stay as they were whatever happens to the
  // record.
  const HeroData before = *hero;
  if (const std::shared_ptr<HeroData> after = Service().UpgradeHeroStar(characterId)) Call(onComplete, before, after);
}

int HeroCollectionManager::GetTeamPower() const {
  int power = 0;
  for (const auto& hero : MyHeroes()) power += HeroCollectionDB::instance->GetHeroPower(hero.get());
  return power;
}

// Gives the hero level at which the skill reaches skillLevel. With upgrade levels 1, 10 and 20,
// skill level 2 needs hero level 10. An unknown skill or level throws.
int HeroCollectionManager::GetLevelUpgradeSkill(int skillId, int skillLevel) const {
  return SkillUpgrades().at(skillId).upgradeLevels.at(skillLevel - 1);
}

// Counts the upgrade levels that the hero has reached; they must be in ascending order, as the
// loop stops at the first one that is not below the hero's. With 1, 10 and 20, hero level 15
// counts two and stops at 20, and hero level 10 counts the 10 before stopping, so both give 2.
// Below the first one the result is 0: the skill is still locked.
int HeroCollectionManager::GetSkillLevel(int skillId, int heroLevel) const {
  int level = 0;
  for (int threshold : SkillUpgrades().at(skillId).upgradeLevels) {
    if (threshold <= heroLevel) ++level;
    if (threshold >= heroLevel) break;
  }
  return level;
}

// Only an exact match counts. With 1, 10 and 20, hero level 10 gives skill level 2, while 15
// passes 10, stops at 20 and goes on to the next skill. If two skills open at the same level, the
// first one is reported. Without a match, skillId stays -1 and isLevelUp false.
SkillStep HeroCollectionManager::GetSkillIdAndLevel(int heroLevel) const {
  const std::vector<SkillUpgradeData>& skills = SkillUpgrades();
  for (size_t skill = 0; skill < skills.size(); ++skill) {
    int level = 0;
    for (int threshold : skills[skill].upgradeLevels) {
      ++level;
      if (threshold > heroLevel) break;
      if (threshold == heroLevel) return {int(skill), level, true};
    }
  }
  return {};
}

std::shared_ptr<HeroData> HeroCollectionManager::Owned(int id) const {
  const HeroList& heroes = MyHeroes();
  // The projection reads id through each pointer, so the list must not hold null. Returning a
  // shared pointer keeps the record alive even after the service has replaced it in the list.
  auto hero = std::ranges::find(heroes, id, &HeroData::id);
  return hero == heroes.end() ? nullptr : *hero;
}

// The default data has no service. The upgrades look for an owned hero first, so with an empty
// list they fail before they get here.
IHeroCollectionDataManagementService& HeroCollectionManager::Service() const {
  return *unlockedHeroCollectionData->managementService;
}

}  // namespace Varnholt
