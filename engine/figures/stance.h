/// Where all joints of one body are at a moment.
#pragma once
#include "engine/animation/playback.h"
#include "engine/figures/loose_ends.h"

namespace Engine {

class Stance {
public:
  /// At rest; then each clip adds what it moves.
  void Begin(const FigureModel& model);
  void Add(const Playback::Moment& moment);
  /// In the space in which the figure stands at `place`.
  void Settle(const Affine& place, LooseEnds* looseEnds = nullptr);
  const std::vector<Affine>& Joints() const { return joints; }

private:
  void Add(const Clip& clip, float time, float share);

  const FigureModel* model = nullptr;
  std::vector<PoseTable::Offset> offsets, sampled;
  std::vector<Affine> joints;
};

}  // namespace Engine
