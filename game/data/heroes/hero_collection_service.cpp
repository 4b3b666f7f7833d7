/*
 * Keeps the player's heroes as local records and passes changes on to the heroService and profile
 * of QovApp. Setup comes first: it fills the list and takes the shared team record. Upgrades are
 * made by heroService; Replace then turns the result into a local record and swaps it into the
 * list. The team is stored as hero ids and looked up in the list when asked for, so it shows the
 * current records.
 */
#include "game/data/heroes/hero_collection_service.h"

#include "game/backend/qov_app.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/new_hero.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/tables/cache_game_configs.h"

namespace Varnholt {

namespace {

// Lets the team's separate fields be reached by index; the order here decides which place is
// which.
constexpr std::optional<int> PlayerTeam::* slots[] = {&PlayerTeam::slot1HeroId, &PlayerTeam::slot2HeroId,
                                                      &PlayerTeam::slot3HeroId, &PlayerTeam::slot4HeroId,
                                                      &PlayerTeam::slot5HeroId};
// Fewer than there are slots: SaveTeamData stores up to five, GetTeamData reads the first three.
constexpr size_t slotsInBattle = 3;

GameRarity InitialRarity(const GameCharacterConfig* character) {
  return character ? character->initialRarity : GameRarity::Common;
}

}  // namespace

void HeroCollectionDataManagementService::Setup(const std::vector<PlayerHeroViewModel>& heroes,
                                                std::shared_ptr<std::optional<PlayerTeam>> team) {
  // Emptied and refilled, not replaced by a new list, so those who got it from LoadLocal see the
  // new heroes.
  heroDatas->clear();
  for (const PlayerHeroViewModel& hero : heroes)
    heroDatas->push_back(std::make_shared<HeroData>(MapServerDataToLocal(hero)));
  // Sorts by id once. Heroes added later go to the end, so searches can't count on the order.
  std::ranges::stable_sort(*heroDatas, {}, &HeroData::id);
  teamData = std::move(team);
}

HeroData HeroCollectionDataManagementService::MapServerDataToLocal(const PlayerHeroViewModel& hero) {
  const GameCharacterConfig* character = CacheGameConfigs::Get().FindCharacter(hero.heroId);
  // Given by position, so the order must match that of HeroData.
  return {hero.heroId,   character ? character->name : "Hero", hero.level, InitialRarity(character), hero.star, hero.LB,
          hero.awakening};
}

// Doesn't look whether the hero is there already: the caller must know that it isn't, or the list
// holds two records of one id and searches find the first.
std::shared_ptr<HeroList> HeroCollectionDataManagementService::AddHeroData(std::shared_ptr<HeroData> data) {
  heroDatas->push_back(data);
  Qov::QovApp::Instance().heroService.UnlockHero(data->id, data->level, data->rarity);
  return heroDatas;
}

std::shared_ptr<HeroList> HeroCollectionDataManagementService::AddHeros(const std::vector<GameResource>& heroes) {
  for (const GameResource& hero : heroes) {
    PlayerPrefsData::SetNewHeroUnlocked(hero.id, true);
    const GameRarity rarity = InitialRarity(CacheGameConfigs::Get().FindCharacter(hero.id));
    AddHeroData(NewHero(hero.id, "", rarity));
  }
  return heroDatas;
}

// When heroService gives null, Replace passes it on, and the manager takes that as failure. The
// next three work the same way.
std::shared_ptr<HeroData> HeroCollectionDataManagementService::UpgradeHeroLevel(int heroId) {
  return Replace(Qov::QovApp::Instance().heroService.UpgradeHeroLevelLocal(heroId));
}
std::shared_ptr<HeroData> HeroCollectionDataManagementService::UpgradeHeroStar(int heroId) {
  return Replace(Qov::QovApp::Instance().heroService.UpgradeHeroStarLocal(heroId));
}
std::shared_ptr<HeroData> HeroCollectionDataManagementService::UpgradeHeroRarity(int heroId) {
  return Replace(Qov::QovApp::Instance().heroService.UpgradeHeroRarityLocal(heroId));
}
std::shared_ptr<HeroData> HeroCollectionDataManagementService::UpgradeHeroLimitBreak(int heroId) {
  return Replace(Qov::QovApp::Instance().heroService.UpgradeHeroLimitBreakLocal(heroId));
}

std::shared_ptr<HeroData> HeroCollectionDataManagementService::Replace(const PlayerHeroViewModel* hero) {
  if (!hero) return nullptr;
  // A new record is made, so pointers to the old one keep the values from before the step. It
  // takes the old one's position in the list.
  auto upgraded = std::make_shared<HeroData>(MapServerDataToLocal(*hero));
  std::ranges::replace_if(*heroDatas, [&](const auto& old) { return old->id == upgraded->id; }, upgraded);
  return upgraded;
}

// The result has three entries in any case, so an index is a place in the team. With only the
// second slot set, to hero 7, it is null, hero 7, null. An id that isn't in the list leaves its
// place null as well.
HeroList HeroCollectionDataManagementService::GetTeamData() {
  HeroList team(slotsInBattle);
  if (!teamData || !*teamData) return team;
  for (size_t slot = 0; slot < slotsInBattle; ++slot)
    if (const std::optional<int>& heroId = **teamData.*slots[slot]) team[slot] = GetHeroData(*heroId);
  return team;
}

std::shared_ptr<HeroData> HeroCollectionDataManagementService::GetHeroData(int heroId) {
  auto hero = std::ranges::find(*heroDatas, heroId, &HeroData::id);
  return hero == heroDatas->end() ? nullptr : *hero;
}

// Closes the gaps, so an index no longer tells the place: null, hero 7, null becomes just hero 7.
HeroList HeroCollectionDataManagementService::GetTeamDataNotNull() {
  HeroList team = GetTeamData();
  std::erase(team, nullptr);
  return team;
}

void HeroCollectionDataManagementService::SaveTeamData(const std::vector<std::optional<int>>& team) {
  // Starts with empty slots, so a shorter team clears the rest: three entries leave slots 4 and 5
  // empty. Entries beyond the fifth are dropped.
  PlayerTeam saved;
  for (size_t slot = 0; slot < std::min(team.size(), std::size(slots)); ++slot) saved.*slots[slot] = team[slot];
  if (teamData) *teamData = saved;
  Qov::QovApp& app = Qov::QovApp::Instance();
  app.profile->team = saved;
  // Comes after the team is in the profile, so the change that is announced is already there.
  app.MarkProfileChange(Qov::ProfileSyncTag::Heroes, true);
}

int HeroCollectionDataManagementService::GetTeamPower(const HeroList& heroesData) {
  int power = 0;
  for (const auto& hero : heroesData)
    if (hero) power += HeroCollectionDB::instance->GetHeroPower(hero.get());
  return power;
}

}  // namespace Varnholt
