/// What clips say by name: "OnAttackFrame", "Shake(0.2, 3)".
#pragma once
#include "engine/scenes/node.h"

namespace Engine {

/// Runs it on the nearest object, from this one upward, whose components have such an operation: on all of them.
/// Nothing happens when there is none, as one clip serves many kinds of bodies.
void TellClipEvent(Node& from, const std::string& call);

}  // namespace Engine
