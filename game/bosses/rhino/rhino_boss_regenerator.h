#pragma once
#include "engine/particles/particles.h"
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class IDamageable;

/// Heals its monster, bit by bit, once nobody has struck it for the `timeActiveSkill` of its data. The next hit ends
/// it.
class RhinoBossRegenerator : public BaseSimpleMonsterSkill {
public:
  using BaseSimpleMonsterSkill::Configure;
  /// Also "percentHealing".
  void Configure(const Value& params) override;
  bool IsSkillReady() const override { return false; }

  void OnStart() override;

protected:
  void PutAway() override { CancelCalls("OnRegen"); }

private:
  void OnGetHit(IDamageable*, bool, float);
  void OnRegen();

  Ref<Particles> regenVfx;
  float interval = 1;  // seconds
  FIELDS(RhinoBossRegenerator, regenVfx, interval)
  METHODS(RhinoBossRegenerator, OnRegen)

  float _percentHpHealthPerSecond = 0;  // a share of all its health
};

}  // namespace Varnholt
