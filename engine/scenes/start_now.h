#pragma once

namespace Engine {

class Node;

/// Runs whatever start hooks still wait in that tree: for a copy that others may use within this very call.
void StartNow(Node& root);

}  // namespace Engine
