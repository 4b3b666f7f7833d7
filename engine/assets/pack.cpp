/*
 * Maps the pack and gives out views into it. Opening checks the header and then the index; the
 * bytes of an entry are summed only when it is first read, so opening doesn't touch them. Classes
 * are looked up by name on first use, and their layout is compared with that of the running
 * program. PackReader then decodes a single entry from front to back. The views end with the Pack,
 * which unmaps the file.
 */
#include "engine/assets/pack.h"

#include <sys/mman.h>
#include <unistd.h>

#include "engine/assets/files.h"
#include "engine/data/json.h"

namespace Engine {

using namespace PackFormat;

// ---- checksums

/// One step for each eight bytes, none of which can undo an earlier difference.
uint64_t PackFormat::SumOf(Bytes bytes) {
  // The last word is filled up with zeros, so without the size in the sum, bytes that differ only
  // by zeros at the end could give the same result.
  uint64_t sum = bytes.size();
  while (!bytes.empty()) {
    uint64_t word = 0;
    size_t size = std::min<size_t>(bytes.size(), 8);
    std::memcpy(&word, bytes.data(), size);
    // Multiplying by an odd number can be reversed in 64 bits, and so can the shift below: two
    // different sums stay different as long as the words that follow are the same.
    sum = (sum ^ word) * 0x9E3779B97F4A7C15;
    sum ^= sum >> 32;
    bytes = bytes.subspan(size);
  }
  return sum;
}

/// Of single numbers, which lie in the pack as they do in memory. What else is how large, each standard library
/// decides.
static size_t SizeInPack(const Type& type) {
  using enum Kind;
  const bool isRaw =
      type.kind == Bool || type.kind == Integer || type.kind == Float || type.kind == Enum || type.kind == Floats;
  return isRaw ? type.size : 0;
}

static void Describe(const Type& type, std::vector<const Type*>& seen, std::string& text) {
  text += type.name + char('a' + int(type.kind)) + std::to_string(SizeInPack(type));
  // A type met again adds its name, kind and size but not its fields, which ends the recursion for
  // types that contain themselves.
  if (std::find(seen.begin(), seen.end(), &type) != seen.end()) return;
  seen.push_back(&type);
  for (const auto& [name, number] : type.names) text += name + std::to_string(number);
  // The order counts as well: records name their fields by position, so swapping two has to change
  // the sum.
  for (const Field& field : type.fields) {
    text += field.name;
    Describe(*field.type, seen, text);
  }
  if (type.key) Describe(*type.key, seen, text);
  if (type.element) Describe(*type.element, seen, text);
}

uint64_t PackFormat::LayoutOf(const Type& type) {
  std::vector<const Type*> seen;
  std::string text;
  Describe(type, seen, text);
  return SumOf(std::as_bytes(std::span(text)));
}

// ---- the file

static std::unique_ptr<Pack>& GamePack() {
  static std::unique_ptr<Pack> pack;
  return pack;
}

static std::string BesideProgram() {
  char program[4096];
  ssize_t length = readlink("/proc/self/exe", program, sizeof(program));
  // readlink adds no zero at the end and gives -1 when it fails. The path is then empty, and the
  // result is "content.pack" in the working directory.
  std::string path(program, std::max<ssize_t>(length, 0));
  return path.substr(0, path.rfind('/') + 1) + "content.pack";
}

Pack& Pack::Game() {
  if (!GamePack()) GamePack() = std::make_unique<Pack>(BesideProgram());
  return *GamePack();
}

// The new pack is opened before the old one goes, so if that throws, the old one stays. Entries
// and bytes taken from the old one must not be used afterwards.
void Pack::OpenGame(std::string path) { GamePack() = path.empty() ? nullptr : std::make_unique<Pack>(std::move(path)); }

Pack::Pack(std::string path) : path(std::move(path)), all(MapFile(this->path)) {
  try {
    CheckHeader();
    ReadIndex();
  } catch (...) {
    // No destructor runs for an object whose constructor threw, so the mapping is undone here.
    if (!all.empty()) munmap(const_cast<std::byte*>(all.data()), all.size());
    throw;
  }
}

Pack::~Pack() { munmap(const_cast<std::byte*>(all.data()), all.size()); }

void Pack::Fail(const std::string& why) const {
  throw DataError(path + " " + why + (all.empty() ? ": " : ": delete it, and ") + "./play makes it anew");
}

void Pack::CheckHeader() const {
  if (all.empty()) Fail("is missing");
  Header header;
  if (all.size() < sizeof(header)) Fail("is cut short");
  std::memcpy(&header, all.data(), sizeof(header));
  if (std::memcmp(header.mark, Header().mark, sizeof(header.mark)) != 0) Fail("is of another version");
  // Comes before any number in the header is used, and leaves out the sum itself, which is the
  // last field.
  if (header.headerSum != SumOf(all.first(offsetof(Header, headerSum)))) Fail("is damaged at its beginning");
  if (header.fileSize != all.size()) Fail("is cut short");
  // ReadIndex uses the index where it lies, and its structs hold 64-bit numbers, hence the
  // multiple of 8. The sum comes last because subspan needs a range inside the file.
  if (header.indexAt % 8 || header.indexAt + header.indexSize > all.size() ||
      header.indexSum != SumOf(all.subspan(header.indexAt, header.indexSize)))
    Fail("is damaged in its index");
}

// Nothing is copied but the header. With two entries of 40 bytes and one class of 16, the entries
// begin at byte 8 of the index, the class at 88 and the texts at 104.
void Pack::ReadIndex() {
  Header header;
  std::memcpy(&header, all.data(), sizeof(header));
  const std::byte* at = all.data() + header.indexAt;
  auto* index = reinterpret_cast<const Index*>(at);
  entries = {reinterpret_cast<const Entry*>(at += sizeof(Index)), index->entryCount};
  classes = {reinterpret_cast<const PackFormat::Class*>(at += entries.size_bytes()), index->classCount};
  at += classes.size_bytes();
  texts = {at, size_t(all.data() + header.indexAt + header.indexSize - at)};
  types.resize(classes.size());
  checked = std::vector<std::atomic<bool>>(entries.size());
}

std::string_view Pack::Text(uint32_t at, uint32_t size) const {
  return {reinterpret_cast<const char*>(texts.data()) + at, size};
}

std::string_view Pack::PathOf(const Entry& entry) const { return Text(entry.pathAt, entry.pathSize); }

const Pack::Entry* Pack::Find(std::string_view path) const {
  // A binary search, which relies on the entries being sorted by path.
  auto place = std::lower_bound(entries.begin(), entries.end(), path,
                                [&](const Entry& entry, std::string_view wanted) { return PathOf(entry) < wanted; });
  return place != entries.end() && PathOf(*place) == path ? &*place : nullptr;
}

Bytes Pack::Read(const Entry& entry) {
  // The number comes from the address, so the entry must be the one in the index, not a copy of
  // it.
  size_t number = size_t(&entry - entries.data());
  Bytes bytes = all.subspan(entry.at, entry.size);
  // Two threads may both sum an entry at its first reading. They come to the same answer, so an
  // atomic flag is enough and no lock is needed.
  if (!checked[number] && SumOf(bytes) != entry.sum) Fail("is damaged in " + std::string(PathOf(entry)));
  checked[number] = true;
  return bytes;
}

const Type& Pack::Class(size_t number) {
  if (number >= types.size()) Fail("names a class that it lacks");
  if (types[number]) return *types[number];
  std::string name(Text(classes[number].nameAt, classes[number].nameSize));
  const Type* type = FindType(name);
  if (!type || LayoutOf(*type) != classes[number].layout) Fail("was baked before " + name + " changed");
  types[number] = type;
  return *type;
}

// ---- entries

Bytes PackReader::Take(size_t size) {
  // Number, Text and Raw all take their bytes here, so this one test bounds them all.
  if (size > rest.size()) throw DataError("it ends too early");
  Bytes taken = rest.first(size);
  rest = rest.subspan(size);
  return taken;
}

uint32_t PackReader::Number() {
  uint32_t number = 0;
  // Seven bits to a byte, lowest first; 128 and above means that more follow. The bytes 172 and 2
  // give 44 + 2 * 128 = 300. Five bytes at most are read, enough for 32 bits.
  for (int shift = 0; shift < 35; shift += 7) {
    auto byte = uint8_t(Take(1)[0]);
    number |= uint32_t(byte & 127) << shift;
    if (byte < 128) break;
  }
  return number;
}

std::string_view PackReader::Text() {
  Bytes text = Take(Number());
  return {reinterpret_cast<const char*>(text.data()), text.size()};
}

// Copied, since a value may lie at any offset in an entry, aligned or not.
void PackReader::Raw(void* to, size_t size) { std::memcpy(to, Take(size).data(), size); }

}  // namespace Engine
