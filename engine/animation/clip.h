/// Clips: how joints and fields move, and what happens meanwhile. A file holds all clips of one kind of body or panel:
///
///   # content/clips/bodies/two_legged.yaml
///   clips:
///     Attack:
///       length: 0.6
///       events: { 0.3: OnAttackFrame }
///       poses:                                          # see pose.h
///         0.2: { body: 0 35 0, armRight: -150 0 20 }
///         0.3: { body: 15 -40 0, armRight: -20 0 -30, hips: ahead 0.1 squash 0.1 }
///     Appear:
///       length: 0.25
///       fields:                                         # see field_track.h
///         Window.scale: { 0: 0.6, 0.2: 1.08, 0.25: 1 }
///
/// A joint rests at both ends of a clip, unless a pose there says otherwise. Between its poses it moves smoothly.
#pragma once
#include "engine/animation/field_track.h"
#include "engine/animation/pose.h"
#include "engine/assets/asset.h"

namespace Engine {

/// What happens at a moment of a clip.
struct ClipMark {
  float time;
  std::string operation;
};

class Clip {
public:
  float length = 1;  // seconds
  bool loop = false;
  /// The poses fill the first half; the second half repeats them with the sides swapped.
  bool mirrored = false;
  Poses poses;
  Map<std::string, FieldKeys> fields;
  /// Operations of the components on the object that plays it, by time: "OnAttackFrame", "Shake(0.2)".
  Map<float, std::string> events;
  FIELDS(Clip, length, loop, mirrored, poses, fields, events)

  std::string name;
  int number = 0;  // of all clips in memory
  PoseTable table;
  std::vector<ClipMark> marks;  // the events in order
};

class ClipSet : public Asset {
public:
  Map<std::string, Clip> clips;
  FIELDS(ClipSet, clips)

  /// By its exact name; none when there is no such clip.
  const Clip* Find(std::string_view name) const;
  /// 0 when there is no such clip.
  float Length(std::string_view name) const;
  void OnLoaded() override;
};
ASSET_FOLDER(clips, ClipSet)

}  // namespace Engine
