/*
 * Answers a read from its path alone: fixed paths come first, then published files, then single
 * tables by name. Tables and their list go out encrypted and are made once per path, while the
 * time, the tuning values and the texts are written anew for each request. A path that matches
 * nothing gives none, which leaves the answer to the caller.
 */
#include "server/content/documents.h"

#include "engine/data/json.h"
#include "game/startup/compress_utility.h"

namespace Server {

namespace {

constexpr std::string_view tables = "/data/game/config/tables/";

/// The list that came with the game, with each table in it: one by one they would be many times as much.
std::string VersionList(const Content& content) {
  using namespace CompressUtility;
  Value list = ParseJson(content.tables.Get("versions"));
  for (Value& table : list.Set("Configs").MakeList()) {
    const std::string& name = table["Name"].Text();
    // Zipped bytes can't stand in a JSON string, hence the Base64 around them.
    table.Set("Value", EncodeToBase64(ZipText(content.tables.Get(name))));
    table.Set("Path", std::string(tables) + name + ".json");  // phones keep earlier lists, which have only that
  }
  return WriteJson(list);
}

std::string Clock(DateTime now) {
  return WriteJson(Value::Table{{"utc", now.ToIso()}, {"unix", int64_t(now.ToUnix())}, {"timezone", "UTC"}});
}

}  // namespace

std::string ForTheGame(const Content& content, const std::string& text) {
  return CompressUtility::EncryptString(text, content.tableKey, content.tableVector);
}

std::optional<Reply> FindDocument(const std::string& path, const Content& content, const Storage& storage,
                                  DateTime now) {
  // For texts that stay the same while the server runs. MadeOnce holds its lock while find works,
  // so find must not ask content.documents for anything itself.
  auto forTheGame = [&](const std::function<std::string()>& find) {
    return Reply{200, content.documents.Get(path, [&] { return ForTheGame(content, find()); }),
                 "application/octet-stream"};
  };
  if (path == "/") return Reply{200, "Varnholt", "text/plain"};
  if (path.ends_with("/getServerTime")) return Reply{200, Clock(now)};
  if (path == "/data/game/config/versions/0.0.1.json") return forTheGame([&] { return VersionList(content); });
  if (path == "/data/game/battle-design/versions/dev.json")
    return forTheGame([&] { return content.tables.Get("battle_design"); });
  if (path == "/data/remote-values.json") return Reply{200, ToJson(content.remoteValues)};
  if (path == "/data/localization.json") return Reply{200, ToJson(content.texts)};
  if (auto file = storage.Find(path)) return Reply{200, std::move(*file)};
  if (!path.starts_with(tables) || !path.ends_with(".json")) return std::nullopt;
  // The 5 is the length of ".json": behind the 25 characters of the prefix, "cards.json" is 10
  // long and leaves "cards".
  const std::string name = path.substr(tables.size(), path.size() - tables.size() - 5);
  const std::string* table = content.tables.Find(name);
  // An unknown name ends here, before anything is kept under its path.
  return table ? std::optional(forTheGame([&] { return *table; })) : std::nullopt;
}

}  // namespace Server
