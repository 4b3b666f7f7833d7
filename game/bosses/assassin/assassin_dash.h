#pragma once
#include "game/monsters/skills/base_simple_monster_skill.h"

namespace Varnholt {

class AssassinBoss;
class IDamageable;

/// Sends the boss after a target that is farther away than a dash, and away when it has been hurt much in a short time.
/// Nobody uses it: it watches.
class AssassinDash : public BaseSimpleMonsterSkill {
public:
  using BaseSimpleMonsterSkill::Configure;
  /// Also "dashDistance" in tiles, "triggerHealthPercent" from 0 to 1, and "triggerTime".
  void Configure(const Value& params) override;
  void UseSkill() override {}

  void ResetForReuse() override;
  void OnStart() override;
  void OnFrame() override;

private:
  AssassinBoss& Boss() const;
  struct HitData {
    float damage;
    double time;
  };

  void OnPlayerGetHit(IDamageable* attacker, bool applyKnockBack, float damage);

  FIELDS(AssassinDash)

  bool _isActivated = false;
  float _dashDistance = 0;
  float _triggerHealthPercent = 0, _triggerTime = 0;
  std::vector<HitData> _listHitsData;
};

}  // namespace Varnholt
