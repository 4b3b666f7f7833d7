/*
 * Lays many parts out in one file: header, contents, then an index of entries, classes and texts.
 * Parts wait in memory or as mapped files until Write sorts them by path and streams them out,
 * noting the offset and checksum of each. The header goes out twice, because its sums and sizes
 * are known only at the end.
 */
#include "tools/content/pack_writer.h"

#include <filesystem>
#include <fstream>

namespace Content {

using namespace Engine::PackFormat;
using Engine::Bytes;

constexpr size_t page = 4096;

void PackWriter::Add(std::string path, EntryKind kind, std::string data) {
  parts.push_back({std::move(path), kind, std::move(data), {}});
}

void PackWriter::AddFile(std::string path, const std::string& file) {
  parts.push_back({std::move(path), EntryKind::File, "", Engine::MapFile(file)});
}

/// Texts of the index: each once, one after the other.
struct Texts {
  std::string all;
  std::pair<uint32_t, uint32_t> Add(const std::string& text) {
    all += text;
    return {uint32_t(all.size() - text.size()), uint32_t(text.size())};
  }
};

static Bytes BytesOf(const auto& value) { return std::as_bytes(std::span(&value, 1)); }

void PackWriter::Write(const std::string& file, const std::vector<const Engine::Type*>& types) {
  std::sort(parts.begin(), parts.end(), [](const Part& a, const Part& b) { return a.path < b.path; });
  std::string next = file + ".new";
  std::ofstream stream(next, std::ios::binary);
  size_t at = 0;
  auto write = [&](Bytes bytes) {
    stream.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    at += bytes.size();
  };
  // Pads with zeros up to the next multiple of `to`, which must not exceed page: at 4100 with 8
  // that is 4 bytes. The outer remainder makes it 0 instead of 8 when `at` fits already.
  auto align = [&](size_t to) {
    static constexpr std::byte nothing[page] = {};
    write(Bytes(nothing).first((to - at % to) % to));
  };

  Header header;
  write(BytesOf(header));
  Texts texts;
  std::vector<Entry> entries;
  for (const Part& part : parts) {
    Bytes bytes = part.Bytes();
    align(bytes.size() >= page ? page : 8);
    auto [pathAt, pathSize] = texts.Add(part.path);
    entries.push_back({at, bytes.size(), SumOf(bytes), pathAt, pathSize, part.kind, 0});
    write(bytes);
  }
  std::vector<Class> classes;
  for (const Engine::Type* type : types) {
    auto [nameAt, nameSize] = texts.Add(type->fullName);
    classes.push_back({LayoutOf(*type), nameAt, nameSize});
  }

  align(8);
  std::string index;
  auto append = [&](Bytes bytes) { index.append(reinterpret_cast<const char*>(bytes.data()), bytes.size()); };
  // Text offsets count from the end of the classes, not from the start of the index.
  append(BytesOf(Index{uint32_t(entries.size()), uint32_t(classes.size())}));
  append(std::as_bytes(std::span(entries)));
  append(std::as_bytes(std::span(classes)));
  index += texts.all;
  header.indexAt = at, header.indexSize = index.size(), header.indexSum = SumOf(std::as_bytes(std::span(index)));
  write(std::as_bytes(std::span(index)));
  // Rewriting the header moves `at` too, so the file's size is taken first.
  header.fileSize = at;
  header.headerSum = SumOf(BytesOf(header).first(offsetof(Header, headerSum)));
  stream.seekp(0);
  write(BytesOf(header));
  // Closing flushes what is still buffered, so a full disk shows in the test below.
  stream.close();
  if (!stream) {
    std::filesystem::remove(next);
    throw std::runtime_error(file + " can't be written: is the disk full?");
  }
  std::filesystem::rename(next, file);
}

}  // namespace Content
