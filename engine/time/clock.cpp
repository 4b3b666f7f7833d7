/*
 * Keeps the time of the game, which BeginFrame moves on once a frame, and the time of the device
 * since its boot, to which pretended waits and restarts can be added. With a fixed frame set, both
 * follow the sum of the stepped frames instead of the running hardware clock.
 */
#include "engine/time/clock.h"

#include <time.h>

#include "engine/files/files.h"
#include "engine/reflection/static.h"
#include "engine/time/device_clock.h"

namespace Engine::Time {

/// Since the device was started. It goes on while the device sleeps, as no clock of the standard library does.
static double Device() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}
static const double start = Device();

struct Clocks {
  float frame = 0, frameUnscaled = 0, scale = 1, fixedFrame = 0;
  double game = 0, unscaled = 0, stepped = 0;
  double began = Device(), caughtUp = 0;  // the device in the meantime, and what it got of `stepped` besides
  // Below 0 until the first frame, which has no length unless a fixed one is set.
  double last = -1;
  int count = 0;
  bool inStep = false;
};
static Static<Clocks> clocks;

float Frame() { return clocks->inStep ? step : clocks->frame; }
void SetInStep(bool inStep) { clocks->inStep = inStep; }
float FrameUnscaled() { return clocks->frameUnscaled; }
double Game() { return clocks->game; }
double Unscaled() { return clocks->unscaled; }
int FrameCount() { return clocks->count; }
float Scale() { return clocks->scale; }
void SetScale(float scale) { clocks->scale = std::clamp(scale, 0.0f, 3.0f); }
void SetFixedFrame(float seconds) { clocks->fixedFrame = seconds; }

double Real() {
  if (clocks->fixedFrame > 0) return clocks->stepped;
  return Device() - start;
}

void BeginFrame() {
  Clocks& c = *clocks;
  ++c.count;
  // Must come before Real, which returns this sum when frames are fixed.
  c.stepped += c.fixedFrame;
  double now = Real();
  c.frameUnscaled = c.last < 0 ? c.fixedFrame : std::min(float(now - c.last), longestFrame);
  c.last = now;
  // Clipped again after scaling: at scale 3, a frame of `longestFrame` still moves the game on by
  // no more than that.
  c.frame = std::min(c.frameUnscaled * c.scale, longestFrame);
  c.unscaled += c.frameUnscaled;
  c.game += c.frame;
}

// ---- the device

struct PretendedDevice {
  double passed = 0, startedAt = 0;  // seconds
  int restarts = 0;
};
static PretendedDevice pretended;

static double OnDevice() {
  const bool isStepped = clocks->fixedFrame > 0;
  return pretended.passed + (isStepped ? clocks->began + clocks->stepped - clocks->caughtUp : Device());
}

double SinceBoot() { return OnDevice() - pretended.startedAt; }

std::string BootId() {
  static const std::string id = Files::Read("/proc/sys/kernel/random/boot_id").value_or("");
  // Each pretended restart adds a '+', so the id differs from the one before, as after a true
  // restart.
  return id.substr(0, id.find('\n')) + std::string(size_t(pretended.restarts), '+');
}

void PassOnDevice(double seconds) { pretended.passed += seconds; }

void RebootDevice() {
  // SinceBoot starts from 0 again, while the time passed so far stays in OnDevice.
  pretended.startedAt = OnDevice();
  ++pretended.restarts;
}

// Hands the lead of stepped time over to the pretended device. After 60 stepped seconds in 10 real
// ones it returns 50. The stepped reading stays the same, as `passed` and `caughtUp` grow alike,
// and the reading without fixed frames moves up by 50 to meet it. Called again at once, it finds
// nothing left to add.
double LetDeviceCatchUp() {
  const double behind = std::max(clocks->stepped - (Device() - clocks->began) - clocks->caughtUp, 0.0);
  clocks->caughtUp += behind;
  pretended.passed += behind;
  return behind;
}

}  // namespace Engine::Time
