/// Calls that content binds to a button, a clip or any other event: an operation by name, from the METHODS of whatever
/// component has it. In content:
///
///   click: GoHome              the nearest object upward that has this operation
///   click: Door.Open           that object
///   click: [Tabs.Show(2), Badge.SetActive(false)]
#pragma once
#include "engine/scenes/component.h"

namespace Engine {

struct BoundCall {
  Ref<Object> target;  // an object or a component; none is the nearest upward that has the operation
  std::string operation;
  std::string arguments;
  FIELDS(BoundCall, target, operation, arguments)
};

/// A field of a component, run when its event happens. A call that fails is logged, and the others go on.
class BoundCalls {
public:
  bool IsEmpty() const { return calls.empty(); }
  void Run(Node& from) const { Run(from, nullptr, nullptr); }
  /// With the value of the event, for operations that take one and have no argument written in content.
  template <class T>
  void Run(Node& from, const T& value) const {
    Run(from, &TypeOf<T>(), &value);
  }

  std::vector<BoundCall> calls;
  FIELDS(BoundCalls, calls)

private:
  void Run(Node& from, const Type* type, const void* value) const;
};

/// Calls a method with its arguments as texts; throws DataError when they don't fit.
void CallWithTexts(Object& object, const Method& method, const std::vector<std::string>& arguments);

/// What every object can do without a component: SetActive(true), Destroy.
const Method* FindNodeOperation(std::string_view name);

}  // namespace Engine
