/*
 * Keeps copies in a queue, first in and first out, as references that turn null when their object
 * is destroyed.
 */
#include "game/combat/pools/parked_copies.h"

namespace Varnholt {

Node* CopyAsleep(Node& model, Node* parent) {
  Node* dark = NewNode("", parent);
  dark->SetActive(false);
  // Under an inactive parent the copy can't wake, and it is switched off itself before it moves to
  // the real one.
  Node* copy = Copy(model, dark);
  copy->SetActive(false);
  copy->SetParent(parent, false);
  DestroyNow(dark);
  return copy;
}

void ParkedCopies::Park(Node& copy) {
  copy.SetActive(false);
  Add(copy);
}

void ParkedCopies::Add(Node& copy) {
  if (!Holds(copy)) copies.push_back(&copy);
}

Ref<Node> ParkedCopies::Take() {
  Ref<Node> oldest = std::move(copies.front());
  copies.pop_front();
  return oldest;
}

Node* ParkedCopies::TakeLiving() {
  while (!IsEmpty())
    if (Node* copy = Take().Get()) return copy;
  return nullptr;
}

void ParkedCopies::DestroyAll() {
  for (const Ref<Node>& copy : std::exchange(copies, {})) Destroy(copy);
}

}  // namespace Varnholt
