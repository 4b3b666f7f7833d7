/// Makes big meshes of what never moves, so that a whole island is a few calls to draw.
#pragma once
#include "engine/scenes/node.h"

namespace Engine {

/// Joins all static meshes at and below `root` that are painted alike. Each can still be hidden, shown, destroyed and
/// painted; one that moves after all leaves its big mesh by itself.
void BatchStatic(Node& root);

}  // namespace Engine
