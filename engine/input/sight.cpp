/*
 * Gathers what is on screen from the registered sources and searches it by text or by object name.
 * A search puts its test into `search` and calls LookAtScreen, which asks the sources from front
 * to back; through IsSought they can pass over whatever fails the test. The finders then test each
 * sight again themselves.
 */
#include "engine/input/sight.h"

#include "engine/input/touch.h"
#include "engine/scenes/node.h"

namespace Engine {

struct Source {
  int order;
  void (*tell)(std::vector<Sight>& sights);
};
static std::vector<Source>& Sources() {
  static std::vector<Source> sources;
  return sources;
}

SightSource::SightSource(int order, void (*tell)(std::vector<Sight>& sights)) {
  auto& sources = Sources();
  // Goes before the first source with a larger number, so equal numbers stay in the order they
  // registered: 5 added to 0, 5, 9 lands before the 9.
  auto behind = std::find_if(sources.begin(), sources.end(), [&](const Source& s) { return s.order > order; });
  sources.insert(behind, {order, tell});
}

using Search = std::function<bool(const Node* node, std::string_view text)>;
static Search search;

bool IsSought(const Node* node, std::string_view text) { return !search || search(node, text); }

std::vector<Sight> LookAtScreen() {
  std::vector<Sight> sights;
  for (const Source& source : Sources()) source.tell(sights);
  for (Sight& sight : sights)
    if (sight.node && IsTakenAt(sight.place)) sight.isReachable = false;
  return sights;
}

/// Line breaks and double spaces count as one space.
static std::string OneLine(std::string_view text) {
  std::string line;
  for (char c : text) {
    if (std::isspace(static_cast<unsigned char>(c))) c = ' ';
    if (c != ' ' || (!line.empty() && line.back() != ' ')) line += c;
  }
  if (line.ends_with(' ')) line.pop_back();
  return line;
}

static bool Reads(std::string_view text, std::string_view wanted) {
  std::string line = OneLine(text);
  bool openStart = wanted.starts_with("..."), openEnd = wanted.ends_with("...");
  if (openStart) wanted.remove_prefix(3);
  // For a bare "..." the start has already taken all three dots, so nothing is left to cut; the
  // empty rest is then found in any text.
  if (openEnd) wanted.remove_suffix(std::min<size_t>(3, wanted.size()));
  if (openStart && openEnd) return line.find(wanted) != std::string::npos;
  return openStart ? line.ends_with(wanted) : openEnd ? line.starts_with(wanted) : line == wanted;
}

static bool IsCalled(const Node* node, std::string_view name) { return node && node->name == name; }

static std::vector<Sight> LookFor(Search wanted) {
  struct Looking {
    // Clears the test even when a source throws, since it refers to the caller's local variables.
    ~Looking() { search = {}; }
  } looking;
  search = std::move(wanted);
  return LookAtScreen();
}

std::optional<Sight> FindToTouch(std::string_view name, int number) {
  const std::vector<Sight> sights =
      LookFor([&](const Node* node, std::string_view text) { return IsCalled(node, name) || Reads(text, name); });
  auto find = [&](auto&& fits) -> std::optional<Sight> {
    // Counts from 1, afresh for each of the two passes; 0 finds nothing.
    int left = number;
    for (const Sight& sight : sights)
      if (sight.isReachable && fits(sight) && --left == 0) return sight;
    return {};
  };
  auto found = find([&](const Sight& sight) { return !sight.text.empty() && Reads(sight.text, name); });
  return found ? found : find([&](const Sight& sight) { return IsCalled(sight.node, name); });
}

bool IsTextOnScreen(std::string_view text) {
  const std::vector<Sight> sights = LookFor([&](const Node*, std::string_view read) { return Reads(read, text); });
  // Reachability doesn't matter here: text under something else still counts.
  return std::any_of(sights.begin(), sights.end(),
                     [&](const Sight& sight) { return !sight.text.empty() && Reads(sight.text, text); });
}

}  // namespace Engine
