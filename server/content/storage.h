#pragma once
#include "engine/precompiled.h"

namespace Server {

/// Files for content tools: documents, which are folders where designers keep tables, and what is published for games
/// to download. Names come from outside, and each function refuses those that could lead anywhere else.
class Storage {
public:
  explicit Storage(const std::string& folder) : documents(folder + "/documents/"), published(folder + "/storage/") {}

  static void ExpectPlain(std::string_view name);

  std::string ReadTable(const std::string& document, const std::string& table) const;
  void WriteTable(const std::string& document, const std::string& table, std::string_view json) const;

  /// Gives its address on this server.
  std::string Publish(const std::string& path, std::string_view text) const;
  /// None when nothing was published at that address.
  std::optional<std::string> Find(std::string_view address) const;

private:
  std::string documents, published;
};

}  // namespace Server
