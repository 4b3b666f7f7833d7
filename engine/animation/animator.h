/// Runs a state machine on an object: what it is told decides which clip plays. Clips move the figure on the object or
/// below it, with all others there that share its clips, and fields of the object and its children.
#pragma once
#include "engine/animation/bound_clips.h"
#include "engine/animation/controller.h"
#include "engine/animation/playback.h"

namespace Engine {

class Figure;

class Animator : public Component, ClipListener {
public:
  // What the controller does not know is ignored. A parameter takes effect in the next frame in which time passes: one
  // set while the speed is 0 acts when it goes on. Ids come from AnimationId.
  void SetBool(std::string_view name, bool value) { SetBool(AnimationId(name), value); }
  void SetInt(std::string_view name, int value) { SetInt(AnimationId(name), value); }
  void SetFloat(std::string_view name, float value) { SetFloat(AnimationId(name), value); }
  void SetTrigger(std::string_view name) { SetTrigger(AnimationId(name)); }
  void ResetTrigger(std::string_view name) { ResetTrigger(AnimationId(name)); }
  void SetBool(int id, bool value) { Set(id, AnimationParameter::Kind::Bool, value); }
  void SetInt(int id, int value) { Set(id, AnimationParameter::Kind::Int, float(value)); }
  void SetFloat(int id, float value) { Set(id, AnimationParameter::Kind::Float, value); }
  void SetTrigger(int id) { Set(id, AnimationParameter::Kind::Trigger, 1); }
  void ResetTrigger(int id) { Set(id, AnimationParameter::Kind::Trigger, 0); }
  void ResetTriggers();
  bool GetBool(std::string_view name) const { return Get(name) != 0; }
  int GetInt(std::string_view name) const { return int(Get(name)); }
  float GetFloat(std::string_view name) const { return Get(name); }
  /// Names and kinds, in the order of the controller.
  const Map<std::string, AnimationParameter>& Parameters() const;

  /// At once, whatever the ways between states say. `progress` is the part of its clip that is over already.
  void PlayState(std::string_view name, float progress = 0) { PlayState(AnimationId(name), progress); }
  void PlayState(int id, float progress = 0);
  int StateId() const;
  const std::string& StateName() const;
  /// Of the state's clip: 1 when it is over; looping ones count on.
  float Progress() const { return playback.Progress(); }

  void SetSpeed(float factor);
  float Speed() const { return speed; }
  /// Starts anew in the first state of the other one.
  void SetController(const Ref<AnimationController>& other);

  /// By its exact name; none when there is no such clip.
  const Clip* FindClip(std::string_view name) const;
  float ClipLength(std::string_view name) const;
  std::vector<const Clip*> Clips() const;

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;
  ~Animator() override;

  static void ThinkAll(float gameTime, float realTime);

private:
  using Ways = Map<std::string, AnimationCondition>;
  void Restart();
  void Set(int id, AnimationParameter::Kind kind, float value);
  float Get(std::string_view name) const;
  const ClipSet* ClipsInUse() const;
  void LeadFigures();
  void Think();
  bool Follow(const Ways& ways, bool fromAnywhere);
  bool Holds(const AnimationCondition& condition) const;
  bool UseTriggers(const AnimationCondition& condition);
  void Enter(size_t number, float progress, float fade);
  void ShowFields();
  void OnClipEvent(const std::string& operation) override;
  void OnClipMoved() override { ShowFields(); }

  Ref<AnimationController> controller;
  float speed = 1;
  /// Goes on where it was when its object comes back; otherwise it starts anew.
  bool keepState = false;
  bool inRealTime = false;
  FIELDS(Animator, controller, speed, keepState, inRealTime)

  Playback playback{*this};
  BoundClips bound;
  std::vector<Ref<Figure>> figures;  // the first decides which clips there are
  std::vector<float> values;         // of the parameters
  size_t state = 0;
  bool hasState = false;
};

}  // namespace Engine
