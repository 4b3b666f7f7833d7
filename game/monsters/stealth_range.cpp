/*
 * Brings the assassin out of stealth on the first contact with something tagged "Player", unless
 * the assassin is dead.
 */
#include "game/monsters/stealth_range.h"

#include "engine/physics/collider.h"
#include "game/monsters/assassin.h"

namespace Varnholt {

void StealthRange::OnWake() { assassin = node->GetInParents<Assassin>(); }

// Switching off the sphere stops only the contacts; Appear can still be called directly.
void StealthRange::OnEnable() {
  if (auto* sphere = Get<SphereCollider>()) sphere->SetEnabled(canAppear);
}

void StealthRange::OnContactEnter(Collider& other) {
  static const Tag player = "Player";
  if (other.node->tag == player && !assassin->IsDead()) Appear();
}

void StealthRange::Appear() {
  if (std::exchange(outOfStealth, true)) return;
  assassin->ExitStealth();
  if (smokeVFX) smokeVFX->Play();
}

}  // namespace Varnholt
