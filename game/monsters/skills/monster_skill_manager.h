#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseSimpleMonsterSkill;
class VFXPoolItemSO;

/// A monster's skills, in the order in which it prefers them.
class MonsterSkillManager : public Component {
public:
  /// The first that is ready, or none.
  virtual BaseSimpleMonsterSkill* GetSkillReady() const;

  void OnStart() override;

private:
  std::vector<Ref<BaseSimpleMonsterSkill>> skills;
  Ref<VFXPoolItemSO> vfxPoolItemSo;  // the effects that they show
  FIELDS(MonsterSkillManager, skills, vfxPoolItemSo)
};

}  // namespace Varnholt
