/*
 * Finds the game's files by path, in the mapped pack or, once UseLooseFiles has named a folder, in
 * that folder alone. What is handed out are views of mapped memory, not copies. Loose files are
 * mapped when first asked for and stay so until the program ends.
 */
#include "engine/assets/files.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

#include "engine/assets/pack.h"

namespace Engine {

Bytes MapFile(const std::string& path) {
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return {};
  struct stat about;
  void* place = MAP_FAILED;
  // mmap refuses a length of zero, so an empty file ends up like one that can't be read.
  if (fstat(file, &about) == 0 && about.st_size > 0)
    place = mmap(nullptr, size_t(about.st_size), PROT_READ, MAP_PRIVATE, file, 0);
  // The mapping stays valid after its file is closed.
  close(file);
  if (place == MAP_FAILED) return {};
  return {static_cast<const std::byte*>(place), size_t(about.st_size)};
}

// Each loose file that was asked for, by its path.
static std::string looseFolder;
static std::unordered_map<std::string, Bytes>& LooseFiles() {
  static auto* files = new std::unordered_map<std::string, Bytes>;
  return *files;
}

void UseLooseFiles(std::string folder) { looseFolder = std::move(folder); }

std::optional<Bytes> PackedFile(std::string_view path) {
  if (!looseFolder.empty()) {
    auto [file, isNew] = LooseFiles().try_emplace(looseFolder + "/" + std::string(path));
    // A failure is remembered too: a file that was missing once stays missing, even if it appears
    // later.
    if (isNew) file->second = MapFile(file->first);
    return file->second.empty() ? std::nullopt : std::optional(file->second);
  }
  const Pack::Entry* entry = Pack::Game().Find(path);
  if (!entry || entry->kind != PackFormat::EntryKind::File) return std::nullopt;
  return Pack::Game().Read(*entry);
}

bool HasPackedFile(std::string_view path) {
  if (!looseFolder.empty()) return PackedFile(path).has_value();
  const Pack::Entry* entry = Pack::Game().Find(path);
  return entry && entry->kind == PackFormat::EntryKind::File;
}

std::vector<std::string> PackedFiles(std::string_view folder) {
  std::vector<std::string> found;
  // The slash keeps "sounds" from also finding "sounds2/click.ogg".
  std::string start = std::string(folder) + "/";
  if (!looseFolder.empty()) {
    std::error_code missing;
    for (auto& file : std::filesystem::recursive_directory_iterator(looseFolder + "/" + start, missing))
      if (file.is_regular_file()) found.push_back(file.path().lexically_relative(looseFolder));
    // Folders are listed in no particular order; sorting makes the result the same each time, as
    // it is from the pack, whose entries lie by path.
    std::sort(found.begin(), found.end());
    return found;
  }
  for (const Pack::Entry& entry : Pack::Game().Entries())
    if (entry.kind == PackFormat::EntryKind::File && Pack::Game().PathOf(entry).starts_with(start))
      found.emplace_back(Pack::Game().PathOf(entry));
  return found;
}

}  // namespace Engine
