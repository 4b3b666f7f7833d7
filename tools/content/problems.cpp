/*
 * Gathers messages as `path:line: what` and words the hints for misspelt names. A value carries
 * file number and line in one 32-bit place; AddFile hands out the number and Add turns the place
 * back into a path, so a file must be added before its values are reported.
 */
#include "tools/content/problems.h"

#include <numeric>

namespace Content {

constexpr uint32_t lineBits = 14, lastLine = (1 << lineBits) - 1;

uint32_t PlaceOf(size_t file, int line) { return uint32_t(file) << lineBits | std::min(uint32_t(line), lastLine); }
size_t FileOf(const Value& value) { return value.line >> lineBits; }
int LineOf(const Value& value) { return int(value.line & lastLine); }

Problems& Problems::Get() {
  static Problems problems;
  return problems;
}

size_t Problems::AddFile(std::string path) {
  files.push_back(std::move(path));
  return files.size() - 1;
}

void Problems::Add(const Value& where, const std::string& what) {
  AddLine(files.at(FileOf(where)) + ":" + std::to_string(LineOf(where)) + ": " + what);
}

/// A fault in a template shows again wherever it is used, but is told once.
void Problems::AddLine(std::string line) {
  if (std::find(lines.begin(), lines.end(), line) == lines.end()) lines.push_back(std::move(line));
}

/// How many letters have to be put in, left out or changed.
static size_t Distance(std::string_view a, std::string_view b) {
  // One row is enough: row[j] is the distance from the first i letters of a to the first j of b,
  // and diagonal saves the value above left before it is overwritten.
  std::vector<size_t> row(b.size() + 1);
  std::iota(row.begin(), row.end(), 0);
  for (size_t i = 1; i <= a.size(); ++i) {
    size_t diagonal = std::exchange(row[0], i);
    for (size_t j = 1; j <= b.size(); ++j) {
      bool same = std::tolower(uint8_t(a[i - 1])) == std::tolower(uint8_t(b[j - 1]));
      size_t changed = diagonal + !same;
      diagonal = std::exchange(row[j], std::min({changed, row[j] + 1, row[j - 1] + 1}));
    }
  }
  return row.back();
}

std::string Suggest(std::string_view wrong, const std::vector<std::string>& known) {
  // The distance must stay below this: 6 letters allow 2 changes, 2 letters allow 1. Of equally
  // near names the first wins.
  size_t nearest = std::max<size_t>(wrong.size() / 3 + 1, 2);
  const std::string* best = nullptr;
  for (const std::string& name : known)
    if (size_t distance = Distance(wrong, name); distance < nearest) nearest = distance, best = &name;
  if (best) return "; did you mean \"" + *best + "\"?";
  if (known.empty() || known.size() > 12) return "";
  std::string all;
  for (const std::string& name : known) all += (all.empty() ? "" : ", ") + name;
  return "; there is " + all;
}

}  // namespace Content
