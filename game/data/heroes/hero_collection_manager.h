#pragma once
#include "game/core/singleton.h"
#include "game/data/game_resource.h"
#include "game/data/heroes/character_stats.h"
#include "game/data/heroes/hero_data.h"

namespace Varnholt {

class IHeroCollectionDataManagementService;
struct VnUserProfile;

/// The heroes that the player owns, as kept by the service.
struct UnlockedHeroCollectionData {
  std::shared_ptr<HeroList> listHero = std::make_shared<HeroList>();
  std::shared_ptr<IHeroCollectionDataManagementService> managementService;

  void LoadLocal();
  void AddHeroData(std::shared_ptr<HeroData> data);
  /// Whoever calls it has seen that the player doesn't own them yet.
  const HeroList& AddHeros(const std::vector<GameResource>& heroes);
  void Save();
  void DeletePlayerDataFile();
  void UnlockDefaultItems() {}
};

/// A skill and the level that it reaches.
struct SkillStep {
  int skillId = -1, skillLevel = 0;
  bool isLevelUp = false;
};

/// Answers for the player's heroes, and raises them as far as their limits allow. Prices are the screens' business.
class HeroCollectionManager : public Singleton<HeroCollectionManager> {
public:
  std::shared_ptr<UnlockedHeroCollectionData> unlockedHeroCollectionData =  // empty before the sign-in
      std::make_shared<UnlockedHeroCollectionData>();

  const HeroList& MyHeroes() const { return *unlockedHeroCollectionData->listHero; }
  void SetHeroCollectionData(std::shared_ptr<UnlockedHeroCollectionData> data);
  /// After the backend changed heroes of the profile.
  void ReloadProfile(const VnUserProfile& profile);

  bool IsUnlockedHero(int id) const;
  const HeroList& AddHero(const std::vector<GameResource>& heroes);
  bool IsFakeHero(int id) const;
  bool IsLimitBreakHero(int id) const;
  /// Of a hero that isn't owned, a new record as it would begin.
  std::shared_ptr<HeroData> GetHeroData(int id) const;
  std::shared_ptr<HeroData> GenerateHeroData(int id) const;
  std::optional<CharacterStasConfig> GetFinalStats(int characterId) const;
  int GetMaxLevel(GameRarity rarity) const;

  // `onComplete` gets what was before, then the new record. Either callback may be left out.
  void LevelUpHero(int characterId, const std::function<void()>& onComplete, const std::function<void()>& onFailed);
  void LimitBreakHero(int heroId, const std::function<void(GameLimitBreak, std::shared_ptr<HeroData>)>& onComplete,
                      const std::function<void()>& onFailed);
  void EvolveHero(int heroId, const std::function<void(GameRarity, std::shared_ptr<HeroData>)>& onComplete,
                  const std::function<void()>& onFailed);
  void AscendHero(int characterId, const std::function<void(HeroData, std::shared_ptr<HeroData>)>& onComplete);

  /// Of all heroes that are owned.
  int GetTeamPower() const;

  // Skills count from 0, their levels from 1.
  int GetLevelUpgradeSkill(int skillId, int skillLevel) const;
  int GetHeroLevelUnlockSkill(int skillId) const { return GetLevelUpgradeSkill(skillId, 1); }
  int GetSkillLevel(int skillId, int heroLevel) const;
  /// What opens exactly at that hero level.
  SkillStep GetSkillIdAndLevel(int heroLevel) const;

  void OnStart() override;

private:
  std::shared_ptr<HeroData> Owned(int id) const;
  IHeroCollectionDataManagementService& Service() const;
  FIELDS(HeroCollectionManager)
};

}  // namespace Varnholt
