#pragma once
#include "engine/assets/text_asset.h"
#include "game/combat/pools/reusable.h"
#include "game/monsters/phases/boss_document.h"

namespace Varnholt {

class BaseMonster;
class IDamageable;

/// What the phases forget between two lives.
struct PhasesLife {
  bool isBlockChangeState = false;  // hits change nothing

protected:
  std::optional<BossDocument> document;          // the last that could be read
  int _currPhaseIndex = -1, duePhaseIndex = -1;  // -1: none
  bool hasFreshStats = true;                     // no first phase has raised them yet
};

/// Leads the boss that it sits on through the phases of its document: one further with each hit that finds the next
/// one due, and never in the middle of an attack. The third is its rage.
class MonsterPhaseStateMachine : public Component, public IReusable, public PhasesLife {
public:
  static constexpr int ragePhase = 2;
  static constexpr float RAGE_KNOCK_BACK_TIME = 0.3f, RAGE_KNOCK_BACK_DURATION = 0.5f, RAGE_STUN_DURATION = 1.5f;
  static constexpr float RAGE_KNOCK_BACK_RADIUS = 3, RAGE_KNOCK_BACK_DISTANCE = 3;  // tiles

  /// From the first phase on. Without `bossConfig`, or with a broken one, it keeps the document that it has.
  void Init(const TextAsset* bossConfig);
  /// Logs what is wrong with it.
  bool Accepts(const TextAsset& bossConfig) const { return Read(bossConfig).has_value(); }
  /// The boss has new stats. Unless a document comes with them, it begins anew with the one that it has.
  void OnStatsLoaded() { hasFreshStats = true; }
  void BeginIfDue();

  /// -1 before the first.
  int CurrentPhaseIndex() const { return _currPhaseIndex; }
  /// Nothing for the phase that it is in, or one that it doesn't have.
  void ChangeToPhase(int phaseIndex);
  void CheckPhaseTransition(float hpRatio);

  // For developers.
  void TestChangeToPhase1() { ChangeToPhase(1); }
  void TestChangeToPhase2() { ChangeToPhase(2); }

  void ResetForReuse() override { PhasesLife::operator=({}); }
  void OnEnable() override;
  void OnLate() override;

private:
  BaseMonster& Boss() const;
  std::optional<BossDocument> Read(const TextAsset& config) const;
  void OnGetHit(IDamageable* attacker, bool applyKnockBack, float damage);
  void EnterDuePhase();
  void Enrage();
  Routine IEKnockBackNearbyUnits();

  Ref<TextAsset> bossConfigJson;
  Ref<Node> rageVFX, rageKnockBackVfx;  // inactive children; may be none
  FIELDS(MonsterPhaseStateMachine, bossConfigJson, rageVFX, rageKnockBackVfx)
  METHODS(MonsterPhaseStateMachine, TestChangeToPhase1, TestChangeToPhase2)

  bool isListening = false;
};

}  // namespace Varnholt
