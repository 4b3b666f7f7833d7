/*
 * Splits a clip event such as "Shake(0.2, 3)" into an operation and texts, then offers it to the
 * components of a node and, while none has that method, to its parent.
 */
#include "engine/animation/clip_event.h"

#include "engine/base/found.h"
#include "engine/base/log.h"
#include "engine/events/bound_call.h"

namespace Engine {

static Found<std::string> ReadArguments(std::string_view list) {
  Found<std::string> arguments;
  while (!list.empty()) {
    // Without a comma the rest of the list is the last argument.
    size_t end = std::min(list.find(','), list.size());
    arguments.emplace_back(list.substr(0, end));
    list.remove_prefix(std::min(end + 1, list.size()));
    while (list.starts_with(' ')) list.remove_prefix(1);
  }
  return arguments;
}

static bool TellComponents(Node& node, std::string_view operation, const std::vector<std::string>& arguments) {
  bool heard = false;
  for (size_t i = 0; i < node.Components().size(); ++i) {  // it may add components
    Component* component = node.Components()[i];
    const Method* method = component->IsAlive() ? component->GetType().FindMethod(operation) : nullptr;
    if (!method) continue;
    // Counts as heard even if the call throws, so the event goes no higher.
    heard = true;
    try {
      CallWithTexts(*component, *method, arguments);
    } catch (...) {
      LogError("in a clip event on " + node.name, std::current_exception());
    }
  }
  return heard;
}

void TellClipEvent(Node& from, const std::string& call) {
  // Without brackets both places are the end of the text, which leaves the whole as the name and
  // no arguments.
  size_t open = std::min(call.find('('), call.size()), close = std::min(call.rfind(')'), call.size());
  std::string_view operation = std::string_view(call).substr(0, open);
  const auto arguments = ReadArguments(open < close ? std::string_view(call).substr(open + 1, close - open - 1) : "");
  for (Node* node = &from; node; node = node->Parent())
    if (TellComponents(*node, operation, arguments)) return;
}

}  // namespace Engine
