/*
 * Finds the content files, sorts them into kinds by their top folder and answers which source a
 * key, a class name or a type means. Read fills `all`, which owns the sources; the two maps only
 * point to them. YAML is parsed when a source is first asked for it, unless the cache still has
 * it.
 */
#include "tools/content/sources.h"

#include <filesystem>

#include "engine/assets/asset_store.h"
#include "engine/scenes/node.h"
#include "tools/content/yaml_cache.h"

namespace Content {

namespace fs = std::filesystem;
using Engine::AssetFolder;
using Engine::Type;

const Value& Source::Yaml() {
  if (yaml || (yaml = cache->Find(*this))) return *yaml;
  // Only a file that added no problem is kept: from the cache it would not be parsed again, and
  // its problems would go untold next time.
  size_t problems = Problems::Get().Lines().size();
  yaml = ReadYaml(file, number);
  if (Problems::Get().Lines().size() == problems) cache->Keep(*this, *yaml);
  return *yaml;
}

void Sources::Read(const std::string& folder) {
  std::vector<fs::path> files;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
    if (entry.is_regular_file()) files.push_back(entry.path());
  // Directories come in no fixed order; sorting makes file numbers, messages and the winner of a
  // key clash independent of it.
  std::sort(files.begin(), files.end());
  for (const fs::path& file : files) Add(file.string(), file.lexically_relative(folder).string());
}

/// Files that lie in content/ itself are notes, or lists for other tools.
void Sources::Add(const std::string& file, const std::string& inside) {
  // For "figures/heroes/arthur.yaml" slash is 7 and dot 21, which gives the path
  // "figures/heroes/arthur", the top "figures" and the ending ".yaml".
  size_t slash = inside.find('/'), dot = inside.rfind('.');
  if (slash == inside.npos || fs::path(file).filename().string().starts_with('.')) return;
  auto source = std::make_unique<Source>();
  source->file = file;
  source->cache = &cache;
  source->path = inside.substr(0, dot);
  source->name = fs::path(source->path).filename();
  source->kind = SourceKind::Template;

  std::string top = inside.substr(0, slash), ending = dot == inside.npos ? "" : inside.substr(dot);
  if (top == "balance") return;  // tools/tables.py makes tables of it
  if (top == "plans") return;    // tools/plans.py makes templates of it
  if (top == "settings") source->kind = SourceKind::Asset;
  if (top == "texts") source->kind = SourceKind::Text;
  if (top == "tables") source->kind = SourceKind::Table;
  for (const AssetFolder& known : AssetFolder::All()) {
    if (top != known.folder || source->kind == SourceKind::Text) continue;
    if (known.make) return;  // a recipe for another tool
    source->kind = SourceKind::Asset;
    source->type = &known.type();
  }
  // Texts may have any ending.
  const char* wanted = source->kind == SourceKind::Table ? ".json" : source->kind == SourceKind::Text ? "" : ".yaml";
  if (*wanted && ending != wanted) return Problems::Get().AddLine(file + ": files of this folder end in " + wanted);

  source->number = Problems::Get().AddFile(file);
  // Keys leave the ending out, so two files that differ only there clash. The first keeps the key
  // and the second is dropped.
  if (Source* same = Find(source->path)) return Problems::Get().AddLine(file + ": has the same key as " + same->file);
  byPath[source->path] = source.get();
  if (source->kind == SourceKind::Template && top != "scenes") templatesByName[source->name].push_back(source.get());
  // The maps hold the bare pointer; moving the unique_ptr leaves the source where it is.
  all.push_back(std::move(source));
}

Source* Sources::Find(std::string_view path) const {
  auto found = byPath.find(std::string(path));
  return found == byPath.end() ? nullptr : found->second;
}

/// "ArcherTower" as archer_tower, "Button2D" as button2d
static std::string FileNameOf(std::string_view name) {
  std::string file;
  for (size_t i = 0; i < name.size(); ++i) {
    // Only a capital after a small letter gets an underscore, so "UIPanel" becomes uipanel.
    bool isUpper = std::isupper(uint8_t(name[i])), afterLower = i > 0 && std::islower(uint8_t(name[i - 1]));
    if (isUpper && afterLower) file += '_';
    file += char(std::tolower(uint8_t(name[i])));
  }
  return file;
}

// Looks in the folder of `from` first, then among all templates of that name, where those in ui/
// win over the rest. Null, and reported, when none or more than one is left.
Source* Sources::FindByClassName(std::string_view name, const Source& from, const Value& where) const {
  std::string fileName = FileNameOf(name);
  Source* near = Find(from.path.substr(0, from.path.rfind('/') + 1) + fileName);
  if (near && !near->path.starts_with("scenes/")) return near;
  auto place = templatesByName.find(fileName);
  std::vector<Source*> found = place == templatesByName.end() ? std::vector<Source*>() : place->second;
  std::vector<Source*> ofKit = found;
  std::erase_if(ofKit, [](const Source* source) { return !source->path.starts_with("ui/"); });
  if (!ofKit.empty()) found = ofKit;
  if (found.size() == 1) return found.front();

  if (found.empty()) {
    std::vector<std::string> names;
    for (auto& [known, sources] : templatesByName) names.push_back(known);
    // With more than 12 names Suggest offers a near one or nothing, never the whole list.
    Report(where, "no template is called " + fileName + ".yaml" + (names.size() > 12 ? Suggest(fileName, names) : ""));
  } else {
    Report(where, "several templates are called " + fileName + ".yaml: write `extends: " + found[0]->path + "` or `" +
                      found[1]->path + "`");
  }
  return nullptr;
}

std::string Sources::PathOf(const Type& type, const std::string& key) const {
  return Engine::AssetPath(type, key, [this](const std::string& path) { return Exists(path); });
}

bool Sources::Exists(const std::string& path) const {
  return Find(path) || AssetFolder::MakerOf(path, [this](const std::string& other) { return Exists(other); });
}

std::vector<std::string> Sources::KeysOf(const Type& type) const {
  std::vector<std::string> keys;
  for (auto& source : all) {
    size_t slash = source->path.find('/');
    std::string key = source->kind == SourceKind::Template ? source->path : source->path.substr(slash + 1);
    // A key counts only if it leads back to this very source, which drops keys that mean another
    // file for this type. "settings/sound" is tried as "sound", a template under its full path.
    if (Find(PathOf(type, key)) == source.get()) keys.push_back(key);
  }
  for (const AssetFolder* folder : AssetFolder::Of(type))
    if (folder->keys)
      for (std::string& key : folder->keys()) keys.push_back(std::move(key));
  return keys;
}

}  // namespace Content
