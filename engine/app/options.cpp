#include "engine/app/options.h"

#include <charconv>

namespace Engine {

template <class T>
static bool ReadNumber(const std::string& text, T& number) {
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}

static bool ReadSize(AppOptions& options, const std::string& value) {
  size_t by = value.find('x');
  return by != std::string::npos && ReadNumber(value.substr(0, by), options.size.x) &&
         ReadNumber(value.substr(by + 1), options.size.y) && options.size.x > 0 && options.size.y > 0;
}

static bool ReadBackend(AppOptions& options, const std::string& value) {
  uint16_t port = 0;
  const size_t colon = value.rfind(':');
  options.backend = value;
  return colon != std::string::npos && colon > 0 && ReadNumber(value.substr(colon + 1), port) && port > 0;
}

template <auto field>
static bool Keep(AppOptions& options, const std::string& value) {
  return options.*field = value, true;
}
template <auto field>
static bool SwitchOn(AppOptions& options, const std::string&) {
  return options.*field = true;
}

static std::vector<Option> AllOptions(std::span<const Option> further) {
  std::vector<Option> all = {
      {"--size", "WIDTHxHEIGHT", "of the picture, in pixels; else as large as fits the display", ReadSize},
      {"--quality", "low|high", "of the picture, instead of what the device can afford",
       [](AppOptions& options, const std::string& value) {
         options.quality = value;
         return value == "low" || value == "high";
       }},
      {"--offscreen", nullptr, "draw without any display", SwitchOn<&AppOptions::offscreen>},
      {"--data", "FOLDER", "keep the player's files there", Keep<&AppOptions::data>},
      {"--backend", "HOST:PORT", "play there, not on this machine's own", ReadBackend},
      {"--dev", nullptr, "developer tools and their keys", SwitchOn<&AppOptions::developer>},
      {"--verbose", nullptr, "show the whole log, not only errors; --dev does so too", SwitchOn<&AppOptions::verbose>},
  };
  all.insert(all.end(), further.begin(), further.end());
  return all;
}

AppOptions ReadOptions(AppOptions options, const std::vector<std::string>& arguments, std::span<const Option> further) {
  const std::vector<Option> known = AllOptions(further);
  for (size_t i = 0; i < arguments.size(); ++i) {
    const std::string& name = arguments[i];
    if (name == "--help") return options.wantsHelp = true, options;
    auto option = std::ranges::find(known, name, &Option::name);
    if (option == known.end()) return options.problem = "There is no option " + name + ".", options;
    if (option->value && i + 1 == arguments.size()) return options.problem = name + " needs a value.", options;
    std::string value = option->value ? arguments[++i] : "";
    if (!option->read(options, value))
      return options.problem = name + " takes " + option->value + ", not " + value + ".", options;
  }
  return options;
}

std::string DescribeOptions(std::span<const Option> further) {
  std::string text;
  for (const Option& option : AllOptions(further)) {
    std::string name = std::string("  ") + option.name + (option.value ? std::string(" ") + option.value : "");
    name.resize(std::max<size_t>(name.size() + 1, 24), ' ');
    text += name + option.help + "\n";
  }
  return text;
}

}  // namespace Engine
