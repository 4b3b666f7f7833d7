/*
 * Runs the calls that content binds: finds the object and method for each, turns argument texts
 * into typed values and makes the call. With a target the search stays on it; without one it
 * climbs from the given node through its parents. A failure in one call is logged and the next
 * still runs.
 */
#include "engine/events/bound_call.h"

#include "engine/base/found.h"
#include "engine/base/log.h"
#include "engine/data/convert.h"
#include "engine/data/json.h"

namespace Engine {

const Method* FindNodeOperation(std::string_view name) {
  // Static, so the pointers handed out stay valid. The casts inside hold only for nodes, so these
  // must not be called on a component.
  static const Method operations[] = {
      {"SetActive",
       {&TypeOf<bool>()},
       {"on"},
       [](Object* node, void* const* arguments) {
         static_cast<Node*>(node)->SetActive(*static_cast<const bool*>(arguments[0]));
       }},
      {"Destroy", {}, {}, [](Object* node, void* const*) { Destroy(static_cast<Node*>(node)); }},
  };
  for (const Method& operation : operations)
    if (operation.name == name) return &operation;
  return nullptr;
}

void CallWithTexts(Object& object, const Method& method, const std::vector<std::string>& arguments) {
  if (arguments.size() != method.parameters.size())
    throw DataError(method.name + " takes " + std::to_string(method.parameters.size()) + " arguments, not " +
                    std::to_string(arguments.size()));
  // Owns the converted arguments until the call is over. Each sits behind its own pointer, so the
  // addresses in `places` hold while the vector grows.
  std::vector<std::unique_ptr<AnyValue>> values;
  Found<void*> places;
  for (size_t i = 0; i < arguments.size(); ++i) {
    const Type& type = *method.parameters[i];
    if (&type == &TypeOf<std::string>()) {  // as it is: the clips of a crowd make many such calls
      places.push_back(const_cast<std::string*>(&arguments[i]));
      continue;
    }
    values.push_back(std::make_unique<AnyValue>(type));
    places.push_back(values.back()->Get());
    FromValue(type, places.back(), arguments[i]);
  }
  method.call(&object, places.data());
}

namespace {

struct Callee {
  Object* object = nullptr;
  const Method* method = nullptr;
};

Callee On(Object* target, const std::string& operation) {
  if (auto* component = dynamic_cast<Component*>(target))
    return {component, component->GetType().FindMethod(operation)};
  auto* node = static_cast<Node*>(target);
  // Components come before the node's own operations, so a living component with a method named
  // Destroy takes that call instead of the node.
  for (Component* component : node->Components())
    if (const Method* method = component->IsAlive() ? component->GetType().FindMethod(operation) : nullptr)
      return {component, method};
  return {node, FindNodeOperation(operation)};
}

Callee Upward(Node* from, const std::string& operation) {
  // The nearest node wins. SetActive and Destroy are found on `from` at the latest, so they never
  // reach a parent.
  for (Node* node = from; node; node = node->Parent())
    if (Callee found = On(node, operation); found.method) return found;
  return {};
}

std::vector<std::string> SplitArguments(const std::string& text, size_t count) {
  std::vector<std::string> arguments;
  std::string_view rest = text;
  while (!rest.empty()) {
    // With a count of 3, "1, 2, a,b" gives "1", "2" and "a,b"; an empty text gives no arguments.
    size_t end = arguments.size() + 1 < count ? rest.find(',') : rest.npos;  // the last one may hold commas
    arguments.emplace_back(rest.substr(0, end));
    rest.remove_prefix(end == rest.npos ? rest.size() : end + 1);
    while (rest.starts_with(' ')) rest.remove_prefix(1);
  }
  return arguments;
}

}  // namespace

void BoundCalls::Run(Node& from, const Type* type, const void* value) const {
  for (size_t i = 0; i < calls.size(); ++i) try {
      const BoundCall& call = calls[i];
      // A target that was set but is gone skips the call; searching upward instead could hit an
      // unrelated object.
      if (!call.target.IsNone() && !call.target) continue;
      Callee found = call.target ? On(call.target.Get(), call.operation) : Upward(&from, call.operation);
      if (!found.method) throw DataError("no object from there upward has " + call.operation);
      const std::vector<const Type*>& wanted = found.method->parameters;
      // The value passed in goes on unconverted when the call writes no arguments and the method
      // takes just one of that type.
      if (call.arguments.empty() && wanted.size() == 1 && wanted[0] == type) {
        void* arguments[] = {const_cast<void*>(value)};
        found.method->call(found.object, arguments);
      } else {
        CallWithTexts(*found.object, *found.method, SplitArguments(call.arguments, wanted.size()));
      }
    } catch (...) {
      LogError("in a call that content binds on " + from.name, std::current_exception());
    }
}

}  // namespace Engine
