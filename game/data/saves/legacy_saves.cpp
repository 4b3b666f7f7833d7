/*
 * Loads, saves and deletes binary records on the device through FileHelper: a file per character,
 * named after it, and one fixed file each for the player, the unlocked items and the heroes.
 * Loading goes through Read, whose empty optional stands for a file that gave no record. The hero
 * service differs, as its heroes live in a shared list in memory and its file is no more than a
 * mark. LoadLocal or AddHeroData must have made that list before heroes are upgraded, saved or
 * picked for the team.
 */
#include "game/data/saves/legacy_saves.h"

#include "engine/base/log.h"
#include "engine/codecs/codecs.h"
#include "engine/data/json.h"
#include "game/core/files/file_helper.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/new_hero.h"

namespace Varnholt {

namespace {

std::string FileName(const std::string& base) { return FileHelper::GenerateDataFileName(base, ""); }

/// A damaged file counts as missing.
template <class T>
std::optional<T> Read(const std::string& base) {
  try {
    // FileName must build the same name here as in saving and deleting, so all three pass the bare
    // base name through it.
    return FileHelper::LoadDataByBinary<T>(FileName(base));
  } catch (const CodecError&) {
    return {};
  }
}

void DeleteWithNote(const std::string& base) {
  Log("Delete file " + FileName(base));
  FileHelper::DeleteFile(FileName(base));
}

// Written in place of the hero list. Reading it back yields no data, only the fact that the file
// exists and decodes.
struct NoFields {
  FIELDS(NoFields)
};

// These names find files that are already on devices; a changed one would leave the old file
// unread and undeleted.
constexpr const char* heroesFile = "HeroCollectionData";
constexpr const char* playerFile = "PlayerData";
constexpr const char* unlockedFile = "PlayerUnlockedData";

}  // namespace

CharacterStas::CharacterStas(std::string characterName, float hp, float dmg, float asp, float range, float spd,
                             float attackProjectileSpeed)
    : characterName(std::move(characterName)),
      hp(hp),
      dmg(dmg),
      asp(asp),
      range(range),
      spd(spd),
      attackProjectileSpeed(attackProjectileSpeed) {}

void CharacterStas::SetStas(const CharacterStasConfig& stats) {
  hp = stats.hp;
  dmg = stats.dmg;
  asp = stats.asp;
  range = stats.range;
  spd = stats.spd;
  attackProjectileSpeed = stats.attackProjectileSpeed;
}

void CharacterStas::Unlock() {
  isUnlock = true;
  Save();
}
void CharacterStas::Save() const { FileHelper::SaveDataToBinary(FileName(characterName), *this); }
void CharacterStas::LoadLocal() {
  // characterName picks the file, so it must be set before the call. The saved record then
  // replaces the whole object, the name included.
  if (auto saved = Read<CharacterStas>(characterName)) *this = *saved;
}
bool CharacterStas::HasDataLocal() const { return FileHelper::HasDataLocal(FileName(characterName)); }
void CharacterStas::DeletePlayerDataFile() const { DeleteWithNote(characterName); }

void PlayerData::LoadLocal(std::optional<PlayerData>& data) {
  Log("Start load local player data");
  data = Read<PlayerData>(playerFile);
  Log("End load local player data");
}
void PlayerData::Save() const { FileHelper::SaveDataToBinary(FileName(playerFile), *this); }
void PlayerData::DeletePlayerDataFile() { DeleteWithNote(playerFile); }

void PlayerUnlockedData::LoadLocal(std::optional<PlayerUnlockedData>& data) {
  data = Read<PlayerUnlockedData>(unlockedFile);
}
void PlayerUnlockedData::Save() const {
  FileHelper::SaveDataToBinary(FileName(unlockedFile), *this);
  Log("Save player unlocked data local success" + ToJson(*this));
}
void PlayerUnlockedData::DeletePlayerDataFile() { DeleteWithNote(unlockedFile); }

// ---- the heroes

using Localhost = LocalhostHeroCollectionDataManagementService;

std::shared_ptr<HeroList> Localhost::LoadLocal() {
  // A readable mark gives an empty list, not the former heroes; otherwise the list becomes null.
  // Either way the heroes held in memory until now are dropped from this service.
  list = Read<NoFields>(heroesFile) ? std::make_shared<HeroList>() : nullptr;
  return list;
}

std::shared_ptr<HeroList> Localhost::AddHeroData(std::shared_ptr<HeroData> data) {
  if (!list) list = std::make_shared<HeroList>();
  list->push_back(std::move(data));
  Save();
  return list;
}

std::shared_ptr<HeroList> Localhost::AddHeros(const std::vector<GameResource>& heroes) {
  // Saves once per hero. With no heroes to add the list stays as it was, which may be null.
  for (const GameResource& hero : heroes) AddHeroData(NewHero(hero.id, "", GameRarity::Common));
  return list;
}

void Localhost::Save() {
  FileHelper::SaveDataToBinary(FileName(heroesFile), NoFields());
  // The list holds shared pointers, so the records themselves are copied out for the log. The list
  // must not be null here.
  std::vector<HeroData> heroes;
  for (const auto& hero : *list) heroes.push_back(*hero);
  Log("Save hero collection data local success" + ToJson(heroes));
}

void Localhost::DeletePlayerDataFile() { DeleteWithNote(heroesFile); }

// Raises one numeric or enum member by 1 and saves; the way through int is what lets an enum such
// as a rarity be stepped. Hero 3 is at index 2, so its level 4 becomes 5 there. There is no upper
// limit here, and an id of 0 or beyond the list makes at() throw before anything changes.
template <class Number>
std::shared_ptr<HeroData> Localhost::StepUp(int heroId, Number HeroData::* what) {
  const std::shared_ptr<HeroData>& hero = list->at(heroId - 1);
  (*hero).*what = Number(int((*hero).*what) + 1);
  Save();
  return hero;
}

std::shared_ptr<HeroData> Localhost::UpgradeHeroLevel(int heroId) { return StepUp(heroId, &HeroData::level); }
std::shared_ptr<HeroData> Localhost::UpgradeHeroStar(int heroId) { return StepUp(heroId, &HeroData::star); }
std::shared_ptr<HeroData> Localhost::UpgradeHeroRarity(int heroId) { return StepUp(heroId, &HeroData::rarity); }
std::shared_ptr<HeroData> Localhost::UpgradeHeroLimitBreak(int heroId) { return StepUp(heroId, &HeroData::limitBreak); }
std::shared_ptr<HeroData> Localhost::UpgradeHeroSkill(int heroId, int) const { return list->at(heroId - 1); }

// The team is the first three heroes in the order they were added; with two heroes it is those
// two, with an empty list none.
HeroList Localhost::GetTeamData() { return {list->begin(), list->begin() + std::min<size_t>(list->size(), 3)}; }

int Localhost::GetTeamPower(const HeroList& heroesData) {
  return HeroCollectionDataManagementService().GetTeamPower(heroesData);
}

std::shared_ptr<HeroData> Localhost::GetHeroData(int) { throw std::logic_error("not implemented"); }
HeroList Localhost::GetTeamDataNotNull() { throw std::logic_error("not implemented"); }
int Localhost::GetTeamPower() { throw std::logic_error("not implemented"); }

}  // namespace Varnholt
