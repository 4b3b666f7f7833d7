/// The files of content/, and what each of them is.
#pragma once
#include "engine/assets/asset.h"
#include "tools/content/problems.h"

namespace Content {

class YamlCache;

enum class SourceKind { Template, Asset, Text, Table };

struct Source {
  std::string file;  // "content/figures/heroes/arthur.yaml"
  std::string path;  // in the pack: "figures/heroes/arthur"
  std::string name;  // "arthur"
  SourceKind kind;
  const Engine::Type* type = nullptr;  // of assets; settings say it themselves, see ClassOf
  size_t number = 0;                   // for problems
  YamlCache* cache = nullptr;

  const Value& Yaml();

private:
  std::optional<Value> yaml;
};

class Sources {
public:
  explicit Sources(YamlCache& cache) : cache(cache) {}
  void Read(const std::string& folder);
  std::vector<std::unique_ptr<Source>>& All() { return all; }
  Source* Find(std::string_view path) const;
  /// The template that `ArcherTower` means in a file of this folder.
  Source* FindByClassName(std::string_view name, const Source& from, const Value& where) const;
  /// Whether an asset of this type could be loaded by this key.
  bool Exists(const Engine::Type& type, const std::string& key) const { return Exists(PathOf(type, key)); }
  /// Also for assets that are made from something else than a file here.
  bool Exists(const std::string& path) const;
  std::string PathOf(const Engine::Type& type, const std::string& key) const;
  std::vector<std::string> KeysOf(const Engine::Type& type) const;

private:
  void Add(const std::string& file, const std::string& inside);
  YamlCache& cache;
  std::vector<std::unique_ptr<Source>> all;
  std::unordered_map<std::string, Source*> byPath;
  std::unordered_map<std::string, std::vector<Source*>> templatesByName;
};

/// Null, and reported, when it can't be read. Every part knows its line; plain words and numbers stay texts.
Value ReadYaml(const std::string& file, size_t number);

}  // namespace Content
