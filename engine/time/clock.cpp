#include "engine/time/clock.h"

#include <time.h>

#include "engine/reflection/static.h"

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
  c.stepped += c.fixedFrame;
  double now = Real();
  c.frameUnscaled = c.last < 0 ? c.fixedFrame : std::min(float(now - c.last), longestFrame);
  c.last = now;
  c.frame = std::min(c.frameUnscaled * c.scale, longestFrame);
  c.unscaled += c.frameUnscaled;
  c.game += c.frame;
}

}  // namespace Engine::Time
