#pragma once

namespace Engine {

/// At once, all that the last picture lacked. False when it lacked none.
bool TakeMissingPortraits();

}  // namespace Engine
