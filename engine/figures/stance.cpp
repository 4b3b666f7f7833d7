/*
 * Builds a pose in three steps that must keep their order: Begin clears the offset of each joint,
 * Add puts clips on top of one another, and Settle turns the sums into places. The buffers stay
 * for the next pose.
 */
#include "engine/figures/stance.h"

namespace Engine {

void Stance::Begin(const FigureModel& body) {
  model = &body;
  offsets.assign(body.Skeleton().size(), {});
}

void Stance::Add(const Playback::Moment& moment) {
  if (moment.before) Add(*moment.before, moment.timeBefore, 1 - moment.share);
  if (moment.clip) Add(*moment.clip, moment.time, moment.share);
}

void Stance::Settle(const Affine& place, LooseEnds* looseEnds) {
  const std::vector<FigureModel::Joint>& skeleton = model->Skeleton();
  joints.resize(skeleton.size());
  size_t loose = 0;
  for (size_t i = 0; i < skeleton.size(); ++i) {
    const FigureModel::Joint& joint = skeleton[i];
    const PoseTable::Offset& offset = offsets[i];
    Affine own(joint.at + offset.move, joint.turn * offset.turn, joint.scale * offset.scale);
    // Reads the parent's finished place, so parents must stand before their children in the
    // skeleton. Swinging happens before the children are reached, and they follow it.
    joints[i] = (joint.parent < 0 ? place : joints[size_t(joint.parent)]) * own;
    if (looseEnds && joint.loose > 0) looseEnds->Swing(joint, joints[i], loose++);
  }
}

/// A turn by that part of the angle; exact enough for clips that fade into each other.
static Quat Part(const Quat& turn, float share) {
  // A quaternion and its negative are the same turn; flipping the sign takes the shorter way from
  // rest.
  float side = turn.w < 0 ? -share : share;
  return glm::normalize(Quat(1 - share + turn.w * side, turn.x * side, turn.y * side, turn.z * side));
}

void Stance::Add(const Clip& clip, float time, float share) {
  if (clip.table.Joints().empty()) return;
  sampled.resize(clip.table.Joints().size());
  clip.table.Sample(time, sampled.data());
  for (auto [number, joint] : model->Bind(clip)) {
    PoseTable::Offset add = sampled[size_t(number)];
    if (model->Skeleton()[size_t(joint)].isLeft) {
      // Mirrors the movement from one side of the body to the other, across the plane where x is
      // 0.
      add.turn = {add.turn.w, add.turn.x, -add.turn.y, -add.turn.z};
      add.move.x = -add.move.x;
    }
    PoseTable::Offset& offset = offsets[size_t(joint)];
    offset.turn = offset.turn * (share < 1 ? Part(add.turn, share) : add.turn);
    offset.move += add.move * share;
    // A scale of 1.5 with a share of 0.5 multiplies by 1.25.
    offset.scale *= Vec3(1) + (add.scale - Vec3(1)) * share;
  }
}

}  // namespace Engine
