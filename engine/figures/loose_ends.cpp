#include "engine/figures/loose_ends.h"

namespace Engine {

constexpr float stiff = 420, limp = 70;  // pull back to rest, for each metre away from it
constexpr float damping = 0.35f;         // 1 comes to rest without swinging
constexpr float longestStep = 1 / 30.0f;
constexpr float farthest = 1.5f;  // as a part of the reach: beyond that it jumped, and trails nothing
constexpr float widest = 75;      // degrees

void LooseEnds::Begin(int frame, float time) {
  step = frame == lastFrame ? 0 : std::min(time, longestStep);
  if (frame - lastFrame > 2) ends.clear();  // it was out of sight
  lastFrame = frame;
}

static void TurnAxes(Affine& place, const Quat& turn) {
  place.x = turn * place.x, place.y = turn * place.y, place.z = turn * place.z;
}

void LooseEnds::Swing(const FigureModel::Joint& joint, Affine& place, size_t number) {
  if (number >= ends.size()) ends.resize(number + 1);
  End& end = ends[number];
  Vec3 rest = place.Direction(joint.reach);
  float reach = glm::length(rest);
  Vec3 goal = place.at + rest;
  if (end.isNew || glm::length(end.at - goal) > reach * farthest + 1) end = {goal, Vec3(0), false};

  float pull = stiff + (limp - stiff) * joint.loose;
  end.speed += ((goal - end.at) * pull - end.speed * (2 * damping * std::sqrt(pull))) * step;
  end.at += end.speed * step;

  Vec3 from = Normalized(rest), to = Normalized(end.at - place.at);
  float angle = DegreesBetween(from, to);
  if (angle < 0.5f) return;
  Vec3 axis = Normalized(glm::cross(from, to));
  if (axis != Vec3(0)) TurnAxes(place, TurnAbout(axis, std::min(angle, widest)));
}

}  // namespace Engine
