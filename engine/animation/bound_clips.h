/// The fields that clips change on one object, found at the first use of each clip.
#pragma once
#include "engine/animation/playback.h"

namespace Engine {

class BoundClips {
public:
  /// A clip that fades in takes the fields over from where they are.
  void Show(Node& root, const Playback::Moment& moment);

private:
  void Show(Node& root, const Clip& clip, float time, float share);
  struct Bound {
    const Clip* clip;
    std::vector<FieldTrack> tracks;
  };
  std::vector<Bound> clips;
};

}  // namespace Engine
