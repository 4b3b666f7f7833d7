/*
 * Turns folders of written and generated content into one pack. Bake reads the folders into a
 * single Sources and adds each source by its kind: templates and assets go through the encoder,
 * tables and texts go in as they stand. Media follow, with PNGs converted first. Problems found on
 * the way are gathered in one shared list instead of stopping the work, so a single run can report
 * many; at the end that list decides whether the pack is written.
 */
#include "tools/content/baker.h"

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/data/json.h"
#include "engine/graphics/textures/ready_picture.h"
#include "tools/content/text_keys.h"
#include "tools/content/yaml_cache.h"

namespace Content {

namespace fs = std::filesystem;
using Engine::PackFormat::EntryKind;

static std::string ReadFile(const std::string& file) {
  std::ifstream stream(file, std::ios::binary);
  return std::string(std::istreambuf_iterator<char>(stream), {});
}

// Parses the text only to find mistakes and returns it unchanged, even after one: the line added
// to Problems already keeps the pack from being written.
static std::string ReadTable(const Source& source) {
  std::string text = ReadFile(source.file);
  try {
    Engine::ParseJson(text);
  } catch (const Engine::DataError& error) {
    Problems::Get().AddLine(source.file + ": " + error.what());
  }
  return text;
}

/// A PNG is kept as the graphics processor wants it, beside the pack, until it changes. A JPEG stays as small as it is.
static std::string ReadyPictureOf(const fs::path& file, const fs::path& ready) {
  std::error_code missing;
  // Times must be equal, not just newer, so putting an older PNG back also remakes the picture.
  // When there is no ready picture yet, `missing` is set by the first call and tested after it.
  if (fs::last_write_time(ready, missing) == fs::last_write_time(file) && !missing) return ready;
  std::string data = ReadFile(file);
  std::vector<std::byte> made = Engine::ReadyPicture::Make(Engine::DecodeImage(std::as_bytes(std::span(data))));
  fs::create_directories(ready.parent_path());
  std::ofstream(ready, std::ios::binary).write(reinterpret_cast<char*>(made.data()), std::streamsize(made.size()));
  // The stream above is a temporary and is closed by now, so no late write can change this time
  // again.
  fs::last_write_time(ready, fs::last_write_time(file));
  return ready;
}

static void AddMedia(PackWriter& pack, const std::string& folder, const fs::path& pictures) {
  std::error_code missing;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, missing))
    if (entry.is_regular_file() && entry.path().parent_path() != folder) {  // notes of those tools lie beside
      fs::path path = entry.path().lexically_relative(folder);
      pack.AddFile(path,
                   path.extension() == ".png" ? ReadyPictureOf(entry.path(), pictures / path) : entry.path().string());
    }
}

/// Each tool that writes content has a folder of its own in "generated", beside the media.
static std::set<std::string> GeneratedFolders(const fs::path& media) {
  std::set<std::string> folders;
  std::error_code missing;
  // The order in which a directory lists its entries is not fixed; the sorted set makes it the
  // same for each run.
  for (const fs::directory_entry& entry : fs::directory_iterator(media.parent_path() / "generated", missing))
    if (entry.is_directory()) folders.insert(entry.path());
  return folders;
}

static void CheckMaps(const std::vector<std::string>& maps, const Sources& sources) {
  for (const std::string& key : maps)
    if (const Source* source = sources.Find(key); !source || source->kind != SourceKind::Template)
      Problems::Get().AddLine("content/balance/campaign.yaml: a stage needs the template " + key +
                              ", which doesn't exist: draw content/plans/" + key + ".yaml, or name another stage");
}

std::vector<std::string> Bake(const Baking& baking) {
  auto begin = fs::file_time_type::clock::now() - std::chrono::milliseconds(10);  // files know their time less exactly
  Problems::Get().Clear();
  Engine::UseLooseFiles(baking.media);
  YamlCache cache(baking.pack + ".yaml");
  Sources sources(cache);
  for (const std::string& folder : baking.content) sources.Read(folder);
  for (const std::string& folder : GeneratedFolders(baking.media)) sources.Read(folder);
  CheckMaps(baking.maps, sources);
  Drafts drafts(sources);
  TextKeys textKeys(sources, baking.content.front());
  ClassTable classes;
  Encoder encoder(sources, drafts, classes);
  PackWriter pack;
  for (auto& source : sources.All()) switch (source->kind) {
      case SourceKind::Template: {
        // Localize gets a copy, because the draft itself stays in `drafts` as the base for
        // templates that extend it.
        std::unique_ptr<DraftNode> whole = drafts.Get(*source).Copy();
        textKeys.Localize(*whole);
        pack.Add(source->path, EntryKind::Template, encoder.Template(*whole));
        break;
      }
      case SourceKind::Asset:
        pack.Add(source->path, EntryKind::Asset, encoder.Asset(*source));
        break;
      case SourceKind::Table:
        pack.Add(source->path, EntryKind::File, ReadTable(*source));
        break;
      case SourceKind::Text:
        pack.Add(source->path, EntryKind::File, ReadFile(source->file));
        break;
    }
  AddMedia(pack, baking.media, fs::path(baking.pack).parent_path() / "pictures");
  // Comes before the look at the problems, so the cache is written even when the bake fails.
  cache.Write();
  if (!Problems::Get().Lines().empty()) return Problems::Get().Lines();
  pack.Write(baking.pack, classes.All());
  fs::last_write_time(baking.pack, begin);  // what changes from then on is newer
  return {};
}

}  // namespace Content
