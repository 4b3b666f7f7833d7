#include "game/monsters/skills/monster_skill_manager.h"

#include "engine/base/log.h"
#include "game/combat/pools/vfx_pool_manager.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

void MonsterSkillManager::OnStart() {
  if (vfxPoolItemSo && VFXPoolManager::instance) VFXPoolManager::instance->Register(vfxPoolItemSo);
}

BaseSimpleMonsterSkill* MonsterSkillManager::GetSkillReady() const {
  for (const Ref<BaseSimpleMonsterSkill>& skill : skills) {
    if (!skill)
      LogError("skill null roi!");
    else if (skill->IsSkillReady())
      return skill.Get();
  }
  return nullptr;
}

}  // namespace Varnholt
