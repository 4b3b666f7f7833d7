#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseMonster;
class IDamageable;

/// Knows the bosses of a stage: shows their health as one bar, and ends the stage when all are dead.
class PVEBossFightManager : public Component {
public:
  /// Of this battle, whatever its mode; none where it has no bosses.
  static PVEBossFightManager* Current();
  /// The last boss falls: the stage is won, and ends in a moment.
  static bool IsVictoryDue();

  void AddBoss(BaseMonster& monster);
  bool HasBoss() const { return _hasBoss; }
  /// From 0 to 1.
  float GetBossHpPercentage() const;
  void UpdateHealthBar();
  /// Before each stage.
  void ResetData();

private:
  void CheckBattle(IDamageable* unit);
  void OnBossGetHit(IDamageable* attacker, bool applyKnockBack, float damage);
  void RaiseVictory();

  float timeDelayRaiseVictory = 2;  // seconds after the last boss
  FIELDS(PVEBossFightManager, timeDelayRaiseVictory)
  METHODS(PVEBossFightManager, RaiseVictory)

  std::vector<Ref<BaseMonster>> _listBosses;  // that live
  float _totalBossHp = 0;
  bool _hasBoss = false, _victoryRaised = false;
};

}  // namespace Varnholt
