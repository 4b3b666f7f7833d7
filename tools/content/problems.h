/// What is wrong in content: gathered over the whole run, each with its file, its line and a cure.
#pragma once
#include "engine/data/value.h"

namespace Content {

using Engine::Value;

/// Files get numbers, so that every value can say where it was written.
uint32_t PlaceOf(size_t file, int line);
size_t FileOf(const Value& value);
int LineOf(const Value& value);

class Problems {
public:
  static Problems& Get();
  void Clear() { lines.clear(), files.clear(); }

  /// `number` of a file for PlaceOf.
  size_t AddFile(std::string path);
  void Add(const Value& where, const std::string& what);
  void AddLine(std::string line);
  const std::vector<std::string>& Lines() const { return lines; }

private:
  std::vector<std::string> lines, files;
};

inline void Report(const Value& where, const std::string& what) { Problems::Get().Add(where, what); }

/// `; did you mean "health"?`, or all there are when they are few, or nothing.
std::string Suggest(std::string_view wrong, const std::vector<std::string>& known);

}  // namespace Content
