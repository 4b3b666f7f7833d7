/// Shows a figure and plays its clips. Hundreds of one kind cost little: a frame moves their clips on, and only those
/// that a camera sees get their joints set.
#pragma once
#include "engine/figures/stance.h"
#include "engine/graphics/renderer.h"

namespace Engine {

class Figure : public Renderer, ClipListener {
public:
  // How this one differs from others of its kind; all from 0 to 1.
  Color tint;
  float hit = 0;
  float poisoned = 0;
  float frozen = 0;
  float opacity = 1;

  const FigureModel* Model() const { return model.Get(); }
  /// Keeps the clip, when the new one has it too.
  void SetModel(const Ref<FigureModel>& other);

  /// Gives its length, and 0 when there is no such clip. Asked for while the object is inactive, it shows afterwards.
  float Play(const std::string& clip) { return PlayFrom(clip, 0); }
  /// `progress` is the part of it that is over already.
  float PlayFrom(const std::string& clip, float progress);
  void Stop();  // at rest
  void Pause() { SetPaused(true); }
  void Resume() { SetPaused(false); }
  bool IsPaused() const { return isPaused; }
  void SetSpeed(float factor);
  /// Empty when there is none.
  const std::string& CurrentClip() const;
  const Clip* FindClip(std::string_view name) const;
  float ClipLength(std::string_view name) const;
  /// False until its object was active for the first time.
  bool IsReady() const { return isReady; }

  /// Lets another player move its joints, until that is told otherwise: a state machine.
  void Follow(const Playback* other) { leader = other; }

  /// The middle of a joint in the world, with its axes: `node.SetPlace(joint.at, ...)`. The figure's own without one.
  Affine JointPlace(std::string_view joint);

  /// Of the resting body.
  Bounds WorldBounds() const override;

  static void ShowAll(Parts& parts);
  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  friend class FigureCrowd;
  void SetPaused(bool on);
  void OnClipEvent(const std::string& operation) override;
  const Playback::Moment& Now() const { return (leader ? leader : &playback)->Now(); }
  Affine Place() const;

  Ref<FigureModel> model;
  std::string clip = "Idle";  // that it begins with
  float speed = 1;
  bool inRealTime = false;
  FIELDS(Figure, model, clip, speed, tint, opacity, inRealTime)
  METHODS(Figure, Play, Stop, Pause, Resume, SetSpeed)

  Playback playback{*this};
  const Playback* leader = nullptr;
  bool isPaused = false, isReady = false;
  int placeInCrowd = -1;
  LooseEnds looseEnds;
};

}  // namespace Engine
