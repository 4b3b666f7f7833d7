/*
 * Matches arguments against a table of choices, each of which reads its own value, and describes
 * the same table as help.
 */
#include "engine/base/command_line.h"

namespace Engine {

CommandLine ReadCommandLine(const std::vector<std::string>& arguments, std::span<const Choice> choices) {
  for (size_t i = 0; i < arguments.size(); ++i) {
    const std::string& name = arguments[i];
    // Leaves at once, as a problem does, but the choices before it have already been read.
    if (name == "--help") return {.wantsHelp = true};
    const auto choice = std::ranges::find(choices, name, &Choice::name);
    if (choice == choices.end()) return {.problem = "There is no option " + name + "."};
    // Checked here because the ++i below would otherwise step past the last argument.
    if (choice->value && i + 1 == arguments.size()) return {.problem = name + " needs a value."};
    const std::string value = choice->value ? arguments[++i] : "";
    if (!choice->read(value)) return {.problem = name + " takes " + choice->value + ", not " + value + "."};
  }
  return {};
}

std::string Describe(std::span<const Choice> choices) {
  std::string text;
  for (const Choice& choice : choices) {
    std::string name = std::string("  ") + choice.name + (choice.value ? std::string(" ") + choice.value : "");
    // Pads to 24 columns so that the help texts line up; a longer name still gets one space.
    name.resize(std::max<size_t>(name.size() + 1, 24), ' ');
    text += name + choice.help + "\n";
  }
  return text;
}

}  // namespace Engine
