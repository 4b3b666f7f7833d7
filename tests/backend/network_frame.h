#pragma once
#include <thread>

#include "engine/files/files.h"
#include "engine/loop/loop.h"
#include "engine/net/web_request.h"
#include "engine/time/clock.h"

namespace Engine {

/// One frame of a test in which waits cost no time, and network and files get what they need.
inline void RunFrameWithNetwork() {
  const bool isWaiting = RequestsUnderWay() > 0;
  Time::SetFixedFrame(isWaiting ? 1e-4f : Time::step);
  RunFrame();
  Time::SetFixedFrame(Time::step);  // of frames without a look at the network
  Files::FinishBackground();
  if (isWaiting) std::this_thread::sleep_for(std::chrono::microseconds(100));
}

}  // namespace Engine
