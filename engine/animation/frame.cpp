/*
 * Each frame in the animation phase, animators think first and running clips move afterwards.
 */
#include "engine/animation/animator.h"
#include "engine/loop/loop.h"

namespace Engine {

static const AtPhase animation(Phase::Animation, [] {
  Animator::ThinkAll(Time::Frame(), Time::FrameUnscaled());
  Playback::MoveAll(Time::Frame(), Time::FrameUnscaled());
});

}  // namespace Engine
