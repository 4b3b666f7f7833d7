#pragma once
#include "game/combat/character/damageable.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

/// Calls a ring of minions of one of its kinds, at the monster's level: as many as it lacks of `MAX_BONE_SUMMON`.
class BaseSummonSkill : public BaseSimpleMonsterSkill {
public:
  std::vector<int> summonMonsterIds;
  std::vector<Ref<BaseMonster>> listSpawn;  // its minions that live

  using BaseSimpleMonsterSkill::Configure;
  /// Also "unitsSpawnId".
  void Configure(const Value& params) override;
  void UseSkill() override;
  Task<> SummonAsync(int id);
  void OnEnemyDie(BaseMonster& minion) { std::erase(listSpawn, &minion); }
  void KillAllSummonedMonsters(DeathType deathType = DeathType::Normal);

  void ResetForReuse() override;

protected:
  /// Nothing without a kind to choose from.
  Task<> SummonOneKind();
  virtual int AmountToSummon() const { return MAX_BONE_SUMMON - int(listSpawn.size()); }
  /// The middle of their ring.
  virtual Vec3 PlaceToSummon() const { return node->Position(); }
  /// They are on its list; their caller may have died meanwhile.
  virtual void OnSummoned(const std::vector<Ref<BaseMonster>>& /*minions*/) {}
  /// Takes them all off its list.
  std::vector<Ref<BaseMonster>> ReleaseMinions();

  float timeSummonFrame = 0.5f;  // seconds into the clip
  int MAX_BONE_SUMMON = 8;
  float summonRadius = 4;

private:
  Routine Summon();
  void Prune();

  FIELDS(BaseSummonSkill, summonMonsterIds, timeSummonFrame, MAX_BONE_SUMMON, summonRadius)
};

}  // namespace Varnholt
