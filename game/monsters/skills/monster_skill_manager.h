#pragma once
#include "game/combat/pools/reusable.h"

namespace Varnholt {

class BaseSimpleMonsterSkill;
class VFXPoolItemSO;

/// A monster's chain of skills, in the order in which it prefers them. Each life begins with that of its template.
class MonsterSkillManager : public Component, public IReusable {
public:
  std::vector<Ref<BaseSimpleMonsterSkill>> skills;

  /// The first that is ready, or none.
  virtual BaseSimpleMonsterSkill* GetSkillReady() const;
  /// That one; but none once the whole squad has fallen, as skills aim at the nearest hero.
  BaseSimpleMonsterSkill* GetSkillToUse() const;
  void UseSkill();

  void Clear() { skills.clear(); }
  /// -1 is the end.
  void AddSkill(BaseSimpleMonsterSkill* skill, int index = -1);
  bool CheckIsInSkillChain(const BaseSimpleMonsterSkill* skill) const;

  // For all of the chain.
  /// Switches their objects; one that sits on the monster's own is switched by itself. Off, what they began ends.
  void ToggleAllSkill(bool isOn);
  void DisableAllSkill() { ToggleAllSkill(false); }
  void ResetAllCooldown();
  void AllSkillReady();
  /// The squad has got up, and gets a moment to breathe.
  void OnRevival();

  void ResetForReuse() override { skills = firstChain; }
  void OnWake() override;

private:
  Ref<VFXPoolItemSO> vfxPoolItemSo;  // the effects that they show
  FIELDS(MonsterSkillManager, skills, vfxPoolItemSo)

  std::vector<Ref<BaseSimpleMonsterSkill>> firstChain;
};

}  // namespace Varnholt
