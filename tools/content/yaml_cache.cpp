/*
 * Stores parsed YAML in a binary file and gives it back while a source's stamp is the same.
 * `before` holds what the last run left and `now` what this run asked for, so files that are gone
 * drop out on Write. For each source Find comes first and Keep after a miss; Write comes once all
 * are done.
 */
#include "tools/content/yaml_cache.h"

#include <filesystem>
#include <fstream>

#include "engine/assets/pack.h"
#include "engine/data/json.h"
#include "tools/content/encoder.h"

namespace Content {

namespace fs = std::filesystem;
using Engine::PackReader;

// Change this together with the format that Write and Read share: a cache with another version is
// ignored, and the constructor starts empty.
constexpr std::string_view version = "yaml 1";

enum Shape : uint32_t { Nothing, Word, List, Table };

// The file's number is left out because it can differ on the next run; Read puts in the current
// one.
static void Write(PackBytes& out, const Value& value) {
  Shape shape = value.IsTable() ? Table : value.IsList() ? List : value.IsText() ? Word : Nothing;
  out.Number(shape);
  out.Number(uint32_t(LineOf(value)));
  if (shape == Word) out.Text(value.Text());
  if (shape == List || shape == Table) out.Number(uint32_t(value.Size()));
  for (const Value& item : value.Items()) Write(out, item);
  for (const auto& [name, entry] : value.Entries()) out.Text(name), Write(out, entry);
}

static Value Read(PackReader& in, size_t fileNumber) {
  Value value;
  uint32_t shape = in.Number(), line = in.Number();
  if (shape == Word) value = in.Text();
  // MakeList comes before the count is read, so that an empty list stays a list and not null.
  if (shape == List)
    for (uint32_t count = (value.MakeList(), in.Number()); count > 0; --count) value.Add(Read(in, fileNumber));
  if (shape == Table)
    for (uint32_t count = (value.MakeTable(), in.Number()); count > 0; --count) {
      // Read in a statement of its own, since the name must leave the stream before its value.
      std::string name(in.Text());
      value.MakeTable().emplace_back(std::move(name), Read(in, fileNumber));
    }
  value.line = PlaceOf(fileNumber, int(line));
  return value;
}

std::string YamlCache::StampOf(const std::string& file) {
  return std::to_string(int64_t(fs::last_write_time(file).time_since_epoch().count())) + " " +
         std::to_string(fs::file_size(file));
}

YamlCache::YamlCache(std::string file) : file(std::move(file)) {
  // `this->` matters: the parameter of the same name has been moved from.
  std::ifstream stream(this->file, std::ios::binary);
  std::string all(std::istreambuf_iterator<char>(stream), {});
  if (all.size() < 8) return;
  auto bytes = std::as_bytes(std::span(all));
  uint64_t sum;
  std::memcpy(&sum, all.data(), sizeof(sum));
  if (sum != Engine::PackFormat::SumOf(bytes.subspan(8))) return;
  PackReader in(bytes.subspan(8));
  if (in.Text() != version) return;
  for (uint32_t count = in.Number(); count > 0; --count) {
    Entry& entry = before[std::string(in.Text())];
    entry.stamp = in.Text();
    entry.bytes = in.Text();
  }
}

std::optional<Value> YamlCache::Find(const Source& source) {
  Entry& entry = now[source.file];
  // Stamped before the file is parsed, so that a change made meanwhile shows as a different stamp
  // next time.
  entry.stamp = StampOf(source.file);
  auto place = before.find(source.file);
  if (place == before.end() || place->second.stamp != entry.stamp) return std::nullopt;
  // Moves the bytes out, so a source may be asked for only once; Source::Yaml keeps the answer.
  entry.bytes = std::move(place->second.bytes);
  PackReader in(std::as_bytes(std::span(entry.bytes)));
  return Read(in, source.number);
}

void YamlCache::Keep(const Source& source, const Value& yaml) {
  PackBytes out;
  Content::Write(out, yaml);
  now[source.file].bytes = std::move(out.bytes);
}

void YamlCache::Write() const {
  PackBytes out;
  out.Text(version);
  // Entries without bytes were never kept; the count must skip the same ones as the loop below.
  out.Number(uint32_t(std::count_if(now.begin(), now.end(), [](auto& one) { return !one.second.bytes.empty(); })));
  for (const auto& [path, entry] : now)
    if (!entry.bytes.empty()) out.Text(path), out.Text(entry.stamp), out.Text(entry.bytes);
  uint64_t sum = Engine::PackFormat::SumOf(std::as_bytes(std::span(out.bytes)));
  std::ofstream stream(file, std::ios::binary);  // one cut short fails its checksum
  stream.write(reinterpret_cast<const char*>(&sum), sizeof(sum));
  stream.write(out.bytes.data(), std::streamsize(out.bytes.size()));
}

}  // namespace Content
