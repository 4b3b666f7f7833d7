/// What was read from files that have not changed since the last baking: reading YAML takes longer than all the rest.
#pragma once
#include "tools/content/sources.h"

namespace Content {

class PackBytes;

class YamlCache {
public:
  explicit YamlCache(std::string file);
  /// None when the file is new or has changed; then tell what was read from it, unless something was wrong.
  std::optional<Value> Find(const Source& source);
  void Keep(const Source& source, const Value& yaml);
  void Write() const;

private:
  struct Entry {
    std::string stamp;  // time and size of the file
    std::string bytes;
  };
  static std::string StampOf(const std::string& file);

  std::string file;
  std::unordered_map<std::string, Entry> before, now;
};

}  // namespace Content
