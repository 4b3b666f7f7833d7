#pragma once
#include "engine/scenes/node.h"
#include "game/core/names.h"

#include <deque>

namespace Varnholt {

/// An inactive copy that has not woken yet: nothing in it has sounded, sparkled or begun to count.
Node* CopyAsleep(Node& model, Node* parent);

/// The inactive copies of one template that wait to be used again.
class ParkedCopies {
public:
  /// Deactivates it. One that is here already keeps its one place.
  void Park(Node& copy);
  /// The same, but it stays as active as it is.
  void Add(Node& copy);
  /// The one that has waited longest, which may have been destroyed meanwhile.
  Ref<Node> Take();
  /// Passes over the destroyed; none when nothing is left.
  Node* TakeLiving();
  int Count() const { return int(copies.size()); }
  bool Holds(const Node& copy) const { return std::find(copies.begin(), copies.end(), &copy) != copies.end(); }
  bool IsEmpty() const { return copies.empty(); }
  void DestroyAll();

private:
  std::deque<Ref<Node>> copies;
};

}  // namespace Varnholt
