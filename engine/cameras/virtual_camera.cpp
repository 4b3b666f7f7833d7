/*
 * Works out once a frame what a virtual camera sees. Look takes the damped place from
 * NextPosition, lets the stages change it, aims, moves the node there and adds the noise last. The
 * enabled cameras stand in one shared list, newest at the back, where Live begins its search.
 */
#include "engine/cameras/virtual_camera.h"

#include "engine/reflection/static.h"
#include "engine/time/clock.h"
#include "engine/tweens/tween.h"

namespace Engine {

constexpr float leftAfterDamping = 0.01f;  // of the way
constexpr float rollOfNoise = 2;           // degrees for each unit that it strays

/// In the order in which they were activated.
static Static<std::vector<VirtualCamera*>> active;

VirtualCamera* VirtualCamera::Live() {
  auto last = std::find_if(active->rbegin(), active->rend(), [](VirtualCamera* camera) { return camera->IsAlive(); });
  return last == active->rend() ? nullptr : *last;
}

void VirtualCamera::OnEnable() {
  active->push_back(this);
  Jump();
}

void VirtualCamera::OnDisable() { std::erase(*active, this); }

Vec3 VirtualCamera::NextPosition() const {
  Vec3 now = node->Position(), goal = now;
  if (path)
    goal = path->At(pathPlace);
  else if (follow)
    goal = follow->Position() + offset;
  if (isFresh || damping <= 0) return goal;
  // The share that is left depends on time, not on the number of frames: with a damping of 1, two
  // frames of half a second leave 0.1 each, together 0.01.
  return goal + (now - goal) * std::pow(leftAfterDamping, Time::Frame() / damping);
}

const Shot& VirtualCamera::Look() {
  // A second call in the same frame gets the stored shot, so damping and noise move on only once.
  if (std::exchange(lookedIn, Time::FrameCount()) == Time::FrameCount()) return shot;
  shot = {NextPosition(), node->Rotation(), angle};
  isFresh = false;
  for (Component* component : node->Components())
    if (component->IsAlive() && component->IsEnabled())
      if (auto* stage = CastTable<CameraStage>::Cast(component)) stage->AfterPosition(shot);
  if (lookAt) shot.rotation = LookRotation(lookAt->Position() - shot.position);
  // Has to come before Stray: the next frame's damping starts from the node, and noise written
  // there would add up.
  node->SetPlace(shot.position, shot.rotation);
  Stray();
  return shot;
}

/// Runs smoothly through chance values between -1 and 1, one for each whole number.
static float Noise(float time, uint32_t line) {
  auto value = [line](int number) {
    uint32_t bits = (uint32_t(number) * 0x9E3779B9u) ^ (line * 0x85EBCA6Bu);
    bits = (bits ^ bits >> 15) * 0x2C1B3C6Du;
    // 24 bits divided by 2^23 run from 0 to just under 2, hence the - 1.
    return float((bits ^ bits >> 13) >> 8) / float(1 << 23) - 1;
  };
  float whole = std::floor(time), rest = time - whole;
  // Flat at both ends, so the noise has no kinks at whole numbers.
  float share = rest * rest * (3 - 2 * rest);
  return value(int(whole)) * (1 - share) + value(int(whole) + 1) * share;
}

void VirtualCamera::Shake(float amplitude, float seconds) {
  Tween::Value(this, amplitude, 0.0f, seconds, [this](float left) { noiseAmplitude = left; });
}

void VirtualCamera::Stray() {
  if (noiseAmplitude == 0) return;
  noiseTime += Time::Frame() * noiseFrequency * 2;  // to and fro
  Vec3 way{Noise(noiseTime, 1), Noise(noiseTime, 2), 0};
  shot.position += shot.rotation * (way * noiseAmplitude);
  shot.rotation = shot.rotation * TurnAbout(forward, Noise(noiseTime, 3) * noiseAmplitude * rollOfNoise);
}

}  // namespace Engine
