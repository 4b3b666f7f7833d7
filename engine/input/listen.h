#pragma once

namespace Engine {

/// Takes over all that the device reported since the last call: fingers, mouse and keys; the loop is told of pause,
/// focus and quit. While nobody sees the app it waits here, so that nothing runs.
void ListenToDevice();

}  // namespace Engine
