/*
 * Holds an orb back for a two-second wait, then detaches it and sends it at whatever target the
 * owner has at that moment. SetMove starts the wait, and OnFrame retries the launch while the orb
 * is ready but there is no target. The burst puts the orb back to waiting and reports it through
 * onExplore.
 */
#include "game/heroes/kits/ariel/ariel_mana_burst_attack.h"

#include "game/combat/character/base_character_controller.h"

namespace Varnholt {

constexpr float waitAtHer = 2;  // seconds

void ArielManaBurstAttack::SetDataManaBurst(float metresPerSecond, float range, float rangeEx) {
  speed = metresPerSecond;
  rangeMove = range;
  rangeExplore = rangeEx;
  moveStep = Step::Waiting;
  ToggleTrigger(false);
}

void ArielManaBurstAttack::SetMove() {
  if (moveStep == Step::Ready) return Launch();
  if (moveStep == Step::Waiting) After("WaitAttack", waitAtHer);
}

void ArielManaBurstAttack::OnFrame() {
  if (moveStep == Step::Ready) Launch();
  if (moveStep == Step::Flying) BlastAttackBox::OnFrame();
}

void ArielManaBurstAttack::Launch() {
  const IDamageable* target = owner ? owner->TargetAttack() : nullptr;
  if (!target) return;
  node->SetParent(nullptr);
  MoveToTarget(target->Position() - node->Position(), speed);
  SetMaxDistanceMove(rangeMove);
  ToggleTrigger(true);
  moveStep = Step::Flying;
}

void ArielManaBurstAttack::Explore() {
  // Reset before onExplore fires, so a listener can call SetMove again at once; while Flying,
  // SetMove does nothing.
  moveStep = Step::Waiting;
  BlastAttackBox::Explore();
  Blast(rangeExplore);
  onExplore(this);
}

void ArielManaBurstAttack::ToggleTrigger(bool on) { Get<SphereCollider>()->SetEnabled(on); }

}  // namespace Varnholt
