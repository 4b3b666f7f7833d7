/// Delayed calls of components' methods, and delayed destruction.
#pragma once
#include "engine/scenes/component.h"

namespace Engine {

class DelayedCalls {
public:
  static void Add(Component& target, const Method& method, float seconds);
  static void Cancel(Component& target, std::string_view method);
  static void CancelAll(Component& target);
  static bool IsPending(const Component& target, std::string_view method);
  static void DestroyLater(Ref<Node> node, Ref<Component> component, float seconds);
  static void Run();
};

}  // namespace Engine
