/*
 * Keeps designers' tables and published files in two folders on disk. Document names and published
 * paths must pass IsPlain before they become part of a file path. Reading and writing tables and
 * publishing throw a Refusal when they fail, while Find gives none, because it is asked about
 * paths that may belong to something else. The address that Publish returns is the one that Find
 * takes apart again.
 */
#include "server/content/storage.h"

#include "engine/files/files.h"
#include "server/net/routes.h"

namespace Server {

constexpr std::string_view address = "/storage/";  // of what is published
constexpr size_t longestName = 200;

/// Letters, digits, "-", "_" and "."; with slashes between several names, which begin with a letter or a digit.
static bool IsPlain(std::string_view name) {
  bool isFirst = true;
  for (const char c : name) {
    const bool isLetter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
    if (!isLetter && (isFirst || std::string_view("-_./").find(c) == std::string_view::npos)) return false;
    // After a slash a new name begins, so "a/../b" fails at its first dot and "a//b" at its second
    // slash, while "a/b.json" passes.
    isFirst = c == '/';
  }
  // isFirst is still true for an empty name and after a closing slash, which refuses both.
  return !isFirst && name.size() <= longestName;
}

void Storage::ExpectPlain(std::string_view name) {
  if (!IsPlain(name)) throw Refusal("That is no plain name");
}

std::string Storage::ReadTable(const std::string& document, const std::string& table) const {
  ExpectPlain(document);
  auto text = Files::Read(documents + document + "/" + table);
  return text ? std::move(*text) : throw Refusal("That document has no table " + table);
}

void Storage::WriteTable(const std::string& document, const std::string& table, std::string_view json) const {
  ExpectPlain(document);
  if (!Files::IsFolder(documents + document)) throw Refusal("There is no such document");
  if (!Files::Write(documents + document + "/" + table, json)) throw Refusal("That table can't be written");
}

std::string Storage::Publish(const std::string& path, std::string_view text) const {
  ExpectPlain(path);
  if (!Files::Write(published + path, text)) throw Refusal("That file can't be written");
  return std::string(address) + path;
}

std::optional<std::string> Storage::Find(std::string_view path) const {
  // The prefix is tested first, since substr throws when the path is shorter than that.
  if (!path.starts_with(address) || !IsPlain(path.substr(address.size()))) return std::nullopt;
  return Files::Read(published + std::string(path.substr(address.size())));
}

}  // namespace Server
