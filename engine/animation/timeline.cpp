/*
 * Runs through steps sorted by time, taking those that are due before the frame's time is added,
 * so a step at 0 happens in the first frame played.
 */
#include "engine/animation/timeline.h"

#include "engine/time/clock.h"

namespace Engine {

void Timeline::Play() {
  time = 0;
  next = 0;
  isPlaying = true;
}

float Timeline::Length() const { return steps.empty() ? 0 : steps.back().at; }

void Timeline::OnEnable() {
  if (playsByItself) Play();
}

void Timeline::OnFrame() {
  if (!isPlaying) return;
  TakeSteps();
  time += inRealTime ? Time::FrameUnscaled() : Time::Frame();
}

void Timeline::TakeSteps() {
  // `isPlaying` is asked again each round, because an operation of a step may stop the timeline.
  while (isPlaying && next < steps.size() && steps[next].at <= time) {
    const TimelineStep& step = steps[next++];
    for (const Ref<Node>& node : step.show)
      if (node) node->SetActive(true);
    for (const Ref<Node>& node : step.hide)
      if (node) node->SetActive(false);
    step.run.Run(*node);
  }
  if (next >= steps.size()) isPlaying = false;
}

}  // namespace Engine
