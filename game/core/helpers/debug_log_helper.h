/// Traces for whoever develops a feature. A finished game writes none of them.
#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt::DebugLogHelper {

inline void LogWithColor(std::string_view /*msg*/, std::string_view /*color*/, const Object* /*targetObj*/ = nullptr) {}
inline void LogOnlyInEditor(std::string_view /*msg*/) {}
inline void LogErrorOnlyInEditor(std::string_view /*msg*/) {}
inline void EngineLog(std::string_view /*msg*/) {}

}  // namespace Varnholt::DebugLogHelper
