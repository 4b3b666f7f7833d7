#pragma once
#include "game/data/game_resource.h"
#include "game/data/heroes/hero_data.h"

namespace Varnholt {

struct PlayerHeroViewModel;
struct PlayerTeam;

/// Where the player's heroes and team are kept. Lists that it hands out are its own.
class IHeroCollectionDataManagementService {
public:
  virtual ~IHeroCollectionDataManagementService() = default;

  virtual std::shared_ptr<HeroList> LoadLocal() = 0;
  virtual std::shared_ptr<HeroList> AddHeroData(std::shared_ptr<HeroData> data) = 0;
  virtual std::shared_ptr<HeroList> AddHeros(const std::vector<GameResource>& heroes) = 0;
  virtual void Save() = 0;
  virtual void DeletePlayerDataFile() = 0;
  virtual void UnlockDefaultItems() = 0;

  // One step up. They give the new record, which has taken the place of the old one; none when the profile lacks it.
  virtual std::shared_ptr<HeroData> UpgradeHeroLevel(int heroId) = 0;
  virtual std::shared_ptr<HeroData> UpgradeHeroStar(int heroId) = 0;
  virtual std::shared_ptr<HeroData> UpgradeHeroRarity(int heroId) = 0;
  virtual std::shared_ptr<HeroData> UpgradeHeroLimitBreak(int heroId) = 0;

  /// Three places, some of them empty.
  virtual HeroList GetTeamData() = 0;
  virtual std::shared_ptr<HeroData> GetHeroData(int heroId) = 0;
  virtual HeroList GetTeamDataNotNull() = 0;
  virtual int GetTeamPower() = 0;
  virtual void SaveTeamData(const std::vector<std::optional<int>>& team) = 0;
  virtual int GetTeamPower(const HeroList& heroesData) = 0;
};

/// Keeps them in the profile of the signed-in player.
class HeroCollectionDataManagementService : public IHeroCollectionDataManagementService {
public:
  /// The team is the profile's own record; a new player has none.
  void Setup(const std::vector<PlayerHeroViewModel>& heroes, std::shared_ptr<std::optional<PlayerTeam>> team);
  /// Its name and rarity are those of its character.
  static HeroData MapServerDataToLocal(const PlayerHeroViewModel& hero);

  std::shared_ptr<HeroList> LoadLocal() override { return heroDatas; }
  std::shared_ptr<HeroList> AddHeroData(std::shared_ptr<HeroData> data) override;
  std::shared_ptr<HeroList> AddHeros(const std::vector<GameResource>& heroes) override;
  // The profile and its sync do that.
  void Save() override {}
  void DeletePlayerDataFile() override {}
  void UnlockDefaultItems() override {}

  std::shared_ptr<HeroData> UpgradeHeroLevel(int heroId) override;
  std::shared_ptr<HeroData> UpgradeHeroStar(int heroId) override;
  std::shared_ptr<HeroData> UpgradeHeroRarity(int heroId) override;
  std::shared_ptr<HeroData> UpgradeHeroLimitBreak(int heroId) override;

  HeroList GetTeamData() override;
  std::shared_ptr<HeroData> GetHeroData(int heroId) override;
  HeroList GetTeamDataNotNull() override;
  int GetTeamPower() override { return GetTeamPower(GetTeamData()); }
  void SaveTeamData(const std::vector<std::optional<int>>& team) override;
  int GetTeamPower(const HeroList& heroesData) override;

private:
  std::shared_ptr<HeroData> Replace(const PlayerHeroViewModel* hero);

  std::shared_ptr<HeroList> heroDatas = std::make_shared<HeroList>();
  std::shared_ptr<std::optional<PlayerTeam>> teamData;
};

}  // namespace Varnholt
