/// Plays plain clips on an object and its children: doors, panels, pickups. Its first clip plays at every activation.
#pragma once
#include "engine/animation/bound_clips.h"
#include "engine/animation/playback.h"

namespace Engine {

class ClipPlayer : public Component, ClipListener {
public:
  /// Without a name its first clip. Gives the length, and 0 when there is no such clip.
  float Play(const std::string& clip = "");
  void SetClips(const Ref<ClipSet>& set);
  /// Leaves everything as it stands.
  void Stop() { playback.Stop(); }
  bool IsPlaying() const { return playback.Current() && !playback.HasEnded(); }
  float Length(std::string_view clip) const { return clips ? clips->Length(clip) : 0; }
  void SetSpeed(float factor) { playback.SetSpeed(factor); }

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  void OnClipEvent(const std::string& operation) override;
  void OnClipMoved() override { bound.Show(*node, playback.Now()); }
  void OnClipEnd() override { playback.TellMoves(false), OnClipMoved(); }

  Ref<ClipSet> clips;
  std::string clip;  // that plays by itself; none: the first of the set
  bool playsByItself = true;
  bool inRealTime = false;
  FIELDS(ClipPlayer, clips, clip, playsByItself, inRealTime)
  METHODS(ClipPlayer, Play, Stop, SetSpeed)

  Playback playback{*this};
  BoundClips bound;
};

}  // namespace Engine
