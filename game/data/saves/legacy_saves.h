/// Files of older versions, in which the device alone kept the player's heroes. Nothing makes them any more.
#pragma once
#include "game/data/heroes/character_stats.h"
#include "game/data/heroes/hero_collection_service.h"

namespace Varnholt {

struct CharacterStas {
  std::string characterName;
  bool isUnlock = false;
  float hp = 0, dmg = 0, asp = 0, range = 0, spd = 0, attackProjectileSpeed = 0;

  CharacterStas() = default;
  explicit CharacterStas(std::string characterName) : characterName(std::move(characterName)) {}
  CharacterStas(std::string characterName, float hp, float dmg, float asp, float range, float spd,
                float attackProjectileSpeed);

  void SetStas(const CharacterStasConfig& stats);
  void Unlock();
  void Save() const;
  /// Changes nothing when there is no readable file.
  void LoadLocal();
  bool HasDataLocal() const;
  void DeletePlayerDataFile() const;

  FIELDS(CharacterStas, characterName, isUnlock, hp, dmg, asp, range, spd, attackProjectileSpeed)
};

struct PlayerData {
  int coin = 0, gem = 0, trophy = 0;
  std::string playerSelectedAvatar, playerSelectedHero, playerSelectedBase;

  static void LoadLocal(std::optional<PlayerData>& data);
  void Save() const;
  static void DeletePlayerDataFile();

  FIELDS(PlayerData, coin, gem, trophy, playerSelectedAvatar, playerSelectedHero, playerSelectedBase)
};

struct PlayerUnlockedData {
  std::vector<std::string> avatarUnlocked, heroUnlocked, baseUnlocked;

  static void LoadLocal(std::optional<PlayerUnlockedData>& data);
  void Save() const;
  static void DeletePlayerDataFile();
  void UnlockDefaultItems() {}

  FIELDS(PlayerUnlockedData, avatarUnlocked, heroUnlocked, baseUnlocked)
};

/// Hero k stands at place k - 1 of its list. The list itself never reaches the file, which only tells that there was
/// one.
class LocalhostHeroCollectionDataManagementService : public IHeroCollectionDataManagementService {
public:
  std::shared_ptr<HeroList> LoadLocal() override;
  std::shared_ptr<HeroList> AddHeroData(std::shared_ptr<HeroData> data) override;
  std::shared_ptr<HeroList> AddHeros(const std::vector<GameResource>& heroes) override;
  void Save() override;
  void DeletePlayerDataFile() override;
  void UnlockDefaultItems() override {}

  std::shared_ptr<HeroData> UpgradeHeroLevel(int heroId) override;
  std::shared_ptr<HeroData> UpgradeHeroStar(int heroId) override;
  std::shared_ptr<HeroData> UpgradeHeroRarity(int heroId) override;
  std::shared_ptr<HeroData> UpgradeHeroLimitBreak(int heroId) override;
  std::shared_ptr<HeroData> UpgradeHeroSkill(int heroId, int internalSkillId) const;

  HeroList GetTeamData() override;
  void SaveTeamData(const std::vector<std::optional<int>>&) override {}
  int GetTeamPower(const HeroList& heroesData) override;
  // Were never written; they throw.
  std::shared_ptr<HeroData> GetHeroData(int heroId) override;
  HeroList GetTeamDataNotNull() override;
  int GetTeamPower() override;

private:
  template <class Number>
  std::shared_ptr<HeroData> StepUp(int heroId, Number HeroData::* what);

  std::shared_ptr<HeroList> list;
};

}  // namespace Varnholt
