/// Tells one concern which of the objects it cares for have moved, so that nobody walks those that stand still.
#pragma once
#include "engine/scenes/node.h"

namespace Engine {

class MoveWatch {
public:
  MoveWatch();
  void Watch(Node& node);
  void Forget(Node& node);
  /// Everything watched that moved since the last call, or got another layer or component, each once; none are left out
  /// as long as the caller reads the place of each. The list is good until the next call.
  const std::vector<Node*>& TakeMoved();

private:
  friend class Node;
  static void Report(Node& node, uint8_t to);
  static void Left(Node& node);
  uint8_t bit;
  std::vector<Node*> moved, taken;
};

}  // namespace Engine
