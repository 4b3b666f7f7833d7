/// A scene that plays by itself: shows and hides objects and runs operations, each at its time.
///
///   - Timeline:
///       steps:
///         - { at: 0, show: [Curtain, Spot] }
///         - { at: 1.5, hide: [Curtain], run: [Boss.Roar, Camera.Shake(0.3)] }
///         - { at: 4, run: Close }
#pragma once
#include "engine/events/bound_call.h"

namespace Engine {

struct TimelineStep {
  float at = 0;  // seconds after the beginning
  std::vector<Ref<Node>> show, hide;
  BoundCalls run;
  FIELDS(TimelineStep, at, show, hide, run)
};

class Timeline : public Component {
public:
  void SetSteps(std::vector<TimelineStep> next) { steps = std::move(next); }
  /// From its beginning.
  void Play();
  void Stop() { isPlaying = false; }
  bool IsPlaying() const { return isPlaying; }
  /// Until its last step.
  float Length() const;
  float Position() const { return time; }

  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override { Stop(); }

private:
  std::vector<TimelineStep> steps;  // by time
  bool playsByItself = true;        // at every activation
  bool inRealTime = false;
  FIELDS(Timeline, steps, playsByItself, inRealTime)
  METHODS(Timeline, Play, Stop)

  void TakeSteps();
  float time = 0;
  size_t next = 0;
  bool isPlaying = false;
};

}  // namespace Engine
