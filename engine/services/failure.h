/// For whoever catches both what the world does and what is our own mistake.
#pragma once
#include "engine/precompiled.h"

namespace Engine {

/// "doing: what the exception says". Information when the network or a service has failed, else an error.
void LogFailure(std::string_view doing, const std::exception_ptr& failure);

}  // namespace Engine
