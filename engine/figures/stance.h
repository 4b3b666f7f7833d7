/// Where all joints of one body are at a moment.
#pragma once
#include "engine/animation/playback.h"
#include "engine/figures/loose_ends.h"

namespace Engine {

class Stance {
public:
  /// In the space in which the figure stands at `place`.
  void Take(const FigureModel& model, const Playback::Moment& moment, const Affine& place, LooseEnds* looseEnds);
  const std::vector<Affine>& Joints() const { return joints; }

private:
  void Mix(const FigureModel& model, const Clip& clip, float time, float share);

  std::vector<PoseTable::Offset> offsets, sampled;
  std::vector<Affine> joints;
};

}  // namespace Engine
