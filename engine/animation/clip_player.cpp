/*
 * Plays single clips from a set on its object and passes their events on to the components there
 * or above.
 */
#include "engine/animation/clip_player.h"

#include "engine/animation/clip_event.h"

namespace Engine {

void ClipPlayer::SetClips(const Ref<ClipSet>& set) {
  playback.Stop();
  clips = set;
}

float ClipPlayer::Play(const std::string& name) {
  if (!clips || clips->clips.IsEmpty()) return 0;
  const std::string& first = clip.empty() ? clips->clips.At(0).first : clip;
  const Clip* found = clips->Find(name.empty() ? first : name);
  if (!found) return 0;
  playback.Play(*found);
  // Turned on anew, since OnClipEnd turns it off.
  playback.TellMoves(true);
  // Shows the first moment at once rather than with the next move.
  if (IsActive()) OnClipMoved();
  return found->length;
}

void ClipPlayer::OnClipEvent(const std::string& operation) { TellClipEvent(*node, operation); }

void ClipPlayer::OnWake() { playback.SetRealTime(inRealTime); }

void ClipPlayer::OnEnable() {
  playback.SetOn(true);
  if (playsByItself) Play();
}

void ClipPlayer::OnDisable() { playback.SetOn(false); }

}  // namespace Engine
