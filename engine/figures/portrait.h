#pragma once

namespace Engine {

/// At once, all that pictures have lacked so far. False when there is none.
bool TakeMissingPortraits();

}  // namespace Engine
