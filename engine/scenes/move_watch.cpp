/*
 * Gives each watch one bit of a byte, so that a node can hold who watches it and who has it
 * listed; Report lists a node and sets that bit, and TakeMoved clears it so that the next move
 * counts as news.
 */
#include "engine/scenes/move_watch.h"

namespace Engine {

static std::vector<MoveWatch*>& Watches() {
  static auto* watches = new std::vector<MoveWatch*>;
  return *watches;
}

MoveWatch::MoveWatch() : bit(uint8_t(1u << Watches().size())) {
  assert(Watches().size() < 8);
  Watches().push_back(this);
}

void MoveWatch::Watch(Node& node) {
  if (node.watchedBy & bit) return;
  node.watchedBy |= bit;
  Report(node, bit);
}

void MoveWatch::Forget(Node& node) {
  node.watchedBy &= ~bit;
  if (node.reportedTo & bit) std::erase(moved, &node);
  std::erase(taken, &node);
  node.reportedTo &= ~bit;
}

const std::vector<Node*>& MoveWatch::TakeMoved() {
  taken.clear();
  // The swap keeps both buffers, so their memory is used again.
  taken.swap(moved);
  for (Node* node : taken) node->reportedTo &= ~bit;
  return taken;
}

void MoveWatch::Report(Node& node, uint8_t to) {
  node.reportedTo |= to;
  for (MoveWatch* watch : Watches())
    if (watch->bit & to) watch->moved.push_back(&node);
}

void MoveWatch::Left(Node& node) {
  for (MoveWatch* watch : Watches())
    if (node.watchedBy & watch->bit) watch->Forget(node);
}

}  // namespace Engine
