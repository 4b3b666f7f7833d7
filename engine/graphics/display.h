/// A display that other programs share can go away at any time.
#pragma once

namespace Engine {

/// Its library ends the program then, as soon as `lastWords` has returned: the time to save.
void OnDisplayGone(void (*lastWords)());

}  // namespace Engine
