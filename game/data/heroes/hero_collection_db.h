#pragma once
#include "game/core/singleton.h"
#include "game/data/heroes/character_stats.h"
#include "game/data/heroes/skill_data.h"

namespace Engine {
class Material;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class HeroDataManager;
struct HeroData;
struct HeroDataEntry;

template <class T>
struct MultiArray {
  std::vector<T> arr;
};

/// The stats and skills of every character, heroes and monsters alike, by level. Pointers into its tables are for use
/// at once: loading the tables again replaces them.
class HeroCollectionDB : public FastSingleton<HeroCollectionDB> {
public:
  using Levels = std::vector<CharacterStasConfig>;
  using SkillLevels = std::vector<SkillData>;

  /// By the character's id, and where there is none by its place in the table; each row in ascending order.
  void Apply(Map<int, Levels> heroStatsConfigs, std::vector<MultiArray<CharacterStasConfig>> rarityStatsConfigs,
             std::vector<MultiArray<CharacterStasConfig>> starStatsConfigs,
             std::vector<MultiArray<MultiArray<SkillData>>> skillDatas,
             Map<int, std::optional<SkillData>> awakeSkillDatas);

  std::optional<CharacterStasConfig> GetHeroStatsConfig(int id, int level) const;
  const Levels* GetListHeroStatsConfigs(int heroId) const;
  /// Everybody at level 1, in the order of the table.
  std::vector<const CharacterStasConfig*> GetAllCharacterData() const;
  /// Whose entry of the list above it is; 0 for any other.
  int GetIdHero(const CharacterStasConfig* config) const;
  /// At its level, with the cards that its limit breaks granted.
  std::optional<CharacterStasConfig> GetFinalStatsConfig(const HeroData* hero) const;
  /// With what it wears; 0 for nobody.
  int GetHeroPower(const HeroData* hero) const;
  const CharacterStasConfig* GetRarityStatsConfig(int id, GameRarity rarity) const;
  /// As many as the hero can have stars.
  const Levels* GetListStarStatsConfigs(int id) const;

  // Skills count from 0, levels from 1.
  const SkillData* GetSkillData(int heroId, int skillId, int skillLevel) const;
  const SkillLevels* GetAllSkillsData(int heroId, int skillId) const;
  const SkillData* GetAwakeSkill(int heroId, int level) const;

  /// Whether it can be shown.
  bool CheckHeroExist(int heroId) const;
  // What it looks like. The scene owns what is loaded; a task for a hero without pictures throws, where nothing else is
  // said.
  Task<Node*> GetBannerUltimate(int heroId);
  Task<Sprite*> GetIconHero(int heroId);  // these three: hero 1 stands in
  Task<Sprite*> GetCooldownIconHero(int heroId);
  Task<Sprite*> GetIconHeroInSkill(int heroId);
  Task<Sprite*> GetUnlockIconHero(int heroId);  // or none
  Task<Sprite*> GetIconSkill(int heroId, int skillId);
  /// In the player's language; a skill's own `skillName` is that of its clip.
  static std::string GetSkillName(int heroId, int slot);
  Task<Node*> GetHeroManagementRef(int heroId);
  Task<Node*> GetHeroVictoryRef(int heroId);  // these two: none for nobody, who is -1
  Task<Node*> GetHeroHomeRef(int heroId);
  /// None, and a word in the log, when it can't be had: whoever shows several heroes goes on with the others.
  static Task<Node*> OrNone(Task<Node*> loading);
  Task<Material*> GetGlowingMaterialRef(int heroId);
  Task<Node*> GetUnlockVFXRef(int heroId);

private:
  const HeroDataEntry& EntryOf(int heroId) const;
  const HeroDataEntry& EntryOrFirst(int heroId) const;

  Ref<HeroDataManager> heroDataManager;
  Map<int, Levels> heroStatsConfigs;
  std::vector<MultiArray<CharacterStasConfig>> rarityStatsConfigs, starStatsConfigs;
  std::vector<MultiArray<MultiArray<SkillData>>> skillDatas;
  Map<int, std::optional<SkillData>> awakeSkillDatas;
  FIELDS(HeroCollectionDB, heroDataManager)
};

/// Stands in scenes of battle.
class BattleHeroCollectionDB : public FastSingleton<BattleHeroCollectionDB> {
  FIELDS(BattleHeroCollectionDB)
};

}  // namespace Varnholt
