/// The one file with everything baked from content. It is mapped: only what is used is ever read.
#pragma once
#include "engine/assets/files.h"
#include "engine/reflection/type.h"

namespace Engine {

/// How the file begins and what its index holds. All numbers lie as the processor has them; every part has a checksum.
namespace PackFormat {
struct Header {
  char mark[8] = {'c', 'o', 'n', 't', 'e', 'n', 't', '1'};
  uint64_t fileSize = 0;
  uint64_t indexAt = 0, indexSize = 0, indexSum = 0;
  uint64_t headerSum = 0;  // of all before it
};
struct Index {
  uint32_t entryCount, classCount;  // entries by path, then classes, then the texts of both
};
enum class EntryKind : uint32_t { File, Asset, Template };
struct Entry {
  uint64_t at, size, sum;
  uint32_t pathAt, pathSize;
  EntryKind kind;
  uint32_t unused;
};
struct Class {
  uint64_t layout;
  uint32_t nameAt, nameSize;
};
uint64_t SumOf(Bytes bytes);
/// Changes whenever the fields of a class do, or those of a record inside it.
uint64_t LayoutOf(const Type& type);
}  // namespace PackFormat

class Pack {
public:
  using Entry = PackFormat::Entry;

  /// The game's own, beside its program.
  static Pack& Game();
  /// Another one from now on; an empty path is that beside the program again.
  static void OpenGame(std::string path);

  explicit Pack(std::string path);  // throws DataError when it is missing or damaged
  Pack(const Pack&) = delete;
  ~Pack();

  const Entry* Find(std::string_view path) const;
  /// Throws DataError when it is damaged. From any thread.
  Bytes Read(const Entry& entry);
  bool WasRead(const Entry& entry) const { return checked[size_t(&entry - entries.data())]; }
  std::string_view PathOf(const Entry& entry) const;
  std::span<const Entry> Entries() const { return entries; }
  /// The classes that entries name by number; throws DataError when the program has changed since the baking.
  const Type& Class(size_t number);

private:
  [[noreturn]] void Fail(const std::string& why) const;
  void CheckHeader() const;
  void ReadIndex();
  std::string_view Text(uint32_t at, uint32_t size) const;

  std::string path;
  Bytes all, texts;
  std::span<const Entry> entries;
  std::span<const PackFormat::Class> classes;
  std::vector<const Type*> types;
  std::vector<std::atomic<bool>> checked;
};

/// Reads an entry from front to back; throws DataError at its end.
class PackReader {
public:
  PackReader(Bytes bytes) : rest(bytes) {}
  uint32_t Number();
  std::string_view Text();
  void Raw(void* to, size_t size);

private:
  Bytes Take(size_t size);
  Bytes rest;
};

}  // namespace Engine
