#include "tools/content/baker.h"

#include <filesystem>
#include <fstream>

#include "engine/data/json.h"

namespace Content {

namespace fs = std::filesystem;
using Engine::PackFormat::EntryKind;

static std::string ReadFile(const std::string& file) {
  std::ifstream stream(file, std::ios::binary);
  return std::string(std::istreambuf_iterator<char>(stream), {});
}

static std::string ReadTable(const Source& source) {
  std::string text = ReadFile(source.file);
  try {
    Engine::ParseJson(text);
  } catch (const Engine::DataError& error) {
    Problems::Get().AddLine(source.file + ": " + error.what());
  }
  return text;
}

static void AddMedia(PackWriter& pack, const std::string& folder) {
  std::error_code missing;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, missing))
    if (entry.is_regular_file() && entry.path().parent_path() != folder)  // notes of those tools lie beside
      pack.AddFile(entry.path().lexically_relative(folder), entry.path());
}

std::vector<std::string> Bake(const Baking& baking) {
  fs::file_time_type begin = fs::file_time_type::clock::now();
  Problems::Get().Clear();
  Engine::UseLooseFiles(baking.media);
  Sources sources;
  sources.Read(baking.content);
  Drafts drafts(sources);
  ClassTable classes;
  Encoder encoder(sources, drafts, classes);
  PackWriter pack;
  for (auto& source : sources.All()) switch (source->kind) {
      case SourceKind::Template:
        pack.Add(source->path, EntryKind::Template, encoder.Template(drafts.Get(*source)));
        break;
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
  AddMedia(pack, baking.media);
  if (!Problems::Get().Lines().empty()) return Problems::Get().Lines();
  pack.Write(baking.pack, classes.All());
  fs::last_write_time(baking.pack, begin);  // what changes from then on is newer
  return {};
}

}  // namespace Content
