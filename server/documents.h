#pragma once
#include "server/content.h"
#include "server/http.h"

namespace Server {

/// What anybody may read, as a web server would give it: the time, configuration tables, tuning values.
std::optional<Reply> FindDocument(const std::string& path, const Content& content, DateTime now);

}  // namespace Server
