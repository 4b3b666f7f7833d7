#pragma once
#include "server/content/content.h"
#include "server/content/storage.h"
#include "server/net/http.h"

namespace Server {

/// What anybody may read, as a web server would give it: the time, configuration tables, tuning values.
std::optional<Reply> FindDocument(const std::string& path, const Content& content, const Storage& storage,
                                  DateTime now);
/// As it is sent: the game reads it, and strangers don't.
std::string ForTheGame(const Content& content, const std::string& text);

}  // namespace Server
