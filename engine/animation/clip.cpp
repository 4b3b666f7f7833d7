/*
 * Looks up clips by name and, once a set is loaded, prepares each clip's name, number, pose table
 * and sorted marks.
 */
#include "engine/animation/clip.h"

namespace Engine {

const Clip* ClipSet::Find(std::string_view name) const {
  for (auto& [clipName, clip] : clips)
    if (clipName == name) return &clip;
  return nullptr;
}

float ClipSet::Length(std::string_view name) const {
  const Clip* clip = Find(name);
  return clip ? clip->length : 0;
}

void ClipSet::OnLoaded() {
  static int count = 0;
  for (auto& [name, clip] : clips) {
    clip.name = name;
    clip.number = count++;
    clip.table = PoseTable(clip.poses, clip.length, clip.loop, clip.mirrored);
    // Cleared so that a repeated load does not double the marks.
    clip.marks.clear();
    for (auto& [time, operation] : clip.events) clip.marks.push_back({time, operation});
    // Stable, so events of one time keep their order.
    std::stable_sort(clip.marks.begin(), clip.marks.end(),
                     [](const ClipMark& a, const ClipMark& b) { return a.time < b.time; });
  }
}

}  // namespace Engine
