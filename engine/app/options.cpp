/*
 * Turns command line arguments into `AppOptions`. One table pairs each option with its help and a
 * function that checks the value and stores it. `ReadOptions` and `DescribeOptions` both go
 * through that table, so what is understood and what the help shows stay the same.
 */
#include "engine/app/options.h"

#include <charconv>

#include "engine/base/command_line.h"

namespace Engine {

// The whole text must be the number: "720p" fails, and so does one too large for `T`.
template <class T>
static bool ReadNumber(const std::string& text, T& number) {
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}

// "1280x720" is split at the first x, and both sides must be above zero.
static bool ReadSize(AppOptions& options, const std::string& value) {
  size_t by = value.find('x');
  return by != std::string::npos && ReadNumber(value.substr(0, by), options.size.x) &&
         ReadNumber(value.substr(by + 1), options.size.y) && options.size.x > 0 && options.size.y > 0;
}

// Takes one colon only, unless the host stands in brackets. Without any colon both searches agree,
// so the later test is what refuses it. Port 0 and 70000 fail too. The value is stored even when
// it is refused.
static bool ReadBackend(AppOptions& options, const std::string& value) {
  uint16_t port = 0;
  const size_t colon = value.rfind(':');
  options.backend = value;
  const bool isHost = value.starts_with('[') || value.find(':') == colon;  // rather than an address with https://
  return isHost && colon != std::string::npos && colon > 0 && ReadNumber(value.substr(colon + 1), port) && port > 0;
}

// The field is part of the type, so each option gets a plain function of its own. Any text is
// accepted.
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
      {"--data", "FOLDER", "another player on this machine, whose files are kept there", Keep<&AppOptions::data>},
      {"--size", "WIDTHxHEIGHT", "of the picture, in pixels; else as large as fits the display", ReadSize},
      {"--quality", "low|high", "of the picture, instead of what the device can afford",
       [](AppOptions& options, const std::string& value) {
         options.quality = value;
         return value == "low" || value == "high";
       }},
      {"--offscreen", nullptr, "draw without any display", SwitchOn<&AppOptions::offscreen>},
      {"--backend", "HOST:PORT", "play there, not on this machine's own; each backend needs its own --data",
       ReadBackend},
      {"--dev", nullptr, "developer tools and their keys", SwitchOn<&AppOptions::developer>},
      {"--verbose", nullptr, "show the whole log, not only errors; --dev does so too", SwitchOn<&AppOptions::verbose>},
  };
  all.insert(all.end(), further.begin(), further.end());
  return all;
}

static std::vector<Choice> ChoicesInto(AppOptions& options, std::span<const Option> further) {
  std::vector<Choice> choices;
  // The reader is copied, as the table lasts only for this loop. `options` is held by reference
  // and must outlive the choices.
  for (const Option& option : AllOptions(further))
    choices.push_back({option.name, option.value, option.help,
                       [&options, read = option.read](const std::string& value) { return read(options, value); }});
  return choices;
}

// `options` is a copy of the defaults that the readers write into, so whatever is not mentioned
// keeps its default.
AppOptions ReadOptions(AppOptions options, const std::vector<std::string>& arguments, std::span<const Option> further) {
  const CommandLine said = ReadCommandLine(arguments, ChoicesInto(options, further));
  options.wantsHelp = said.wantsHelp, options.problem = said.problem;
  return options;
}

std::string DescribeOptions(std::span<const Option> further) {
  // Only gives the readers something to refer to while the help is written.
  AppOptions none;
  return Describe(ChoicesInto(none, further));
}

}  // namespace Engine
