/// Where the backend is, and its routes.
#pragma once
#include "engine/reflection/static.h"
#include "game/core/names.h"

namespace Qov::QovHttpPathConst {

inline Static<std::string> RootUrl;  // name of the host; nothing is sent while it is empty

inline constexpr const char* PostAnonymousLogs = "api/v1/game/log-ingression/guest";
inline constexpr const char* PostUpdateFtueStep = "api/v1/game/profile/ftuestep";

}  // namespace Qov::QovHttpPathConst
