/*
 * Writes the fields of a playing clip to one object, binding each clip's paths at its first use
 * and keeping the tracks for later.
 */
#include "engine/animation/bound_clips.h"

#include "engine/base/log.h"

namespace Engine {

static std::vector<FieldTrack> Bind(Node& root, const Clip& clip) {
  std::vector<FieldTrack> tracks;
  for (auto& [path, keys] : clip.fields) {
    try {
      tracks.emplace_back(root, path, keys);
    } catch (...) {
      // A path that fails costs only its own track.
      LogError("in the clip " + clip.name + " on " + root.name, std::current_exception());
    }
  }
  return tracks;
}

void BoundClips::Show(Node& root, const Playback::Moment& moment) {
  // The old clip writes in full first, so the new one blends from it: at a share of 0.25, a
  // quarter of the way.
  if (moment.before) Show(root, *moment.before, moment.timeBefore, 1);
  if (moment.clip) Show(root, *moment.clip, moment.time, moment.share);
}

void BoundClips::Show(Node& root, const Clip& clip, float time, float share) {
  if (clip.fields.IsEmpty()) return;
  auto bound = std::find_if(clips.begin(), clips.end(), [&](const Bound& one) { return one.clip == &clip; });
  if (bound == clips.end()) bound = clips.insert(clips.end(), Bound{&clip, Bind(root, clip)});
  for (FieldTrack& track : bound->tracks) track.Show(time, share);
}

}  // namespace Engine
