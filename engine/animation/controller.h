/// A state machine as content: which clip follows which, and why.
///
///   # content/controllers/hero.yaml
///   parameters: { Running: no, AttackIndex: 0, Attack: trigger }
///   states:
///     Idle: { go: { Run: Running } }
///     Run: { clip: Run, speed: 1.2, go: { Idle: not Running } }
///     Attack: { go: { Idle: after 1 } }                    # 1: when its clip has ended
///     Attack2: { go: { Idle: after 0.9 and not Running } }
///   any: { Attack: Attack, Attack2: Attack and AttackIndex > 0 }
///
/// It begins in its first state. A state plays the clip of its own name unless it names another one. Where several ways
/// are open, the first one is taken, those of `any` before the state's own.
#pragma once
#include "engine/animation/clip.h"

namespace Engine {

/// The number behind a name of a state or parameter: faster to compare, and the same in every run.
constexpr int AnimationId(std::string_view name) {
  uint32_t hash = 2166136261u;
  for (char letter : name) hash = (hash ^ uint8_t(letter)) * 16777619u;
  return int(hash);
}

/// What a state machine is told. In content: yes or no, a whole number, a number with a point, or `trigger`.
struct AnimationParameter {
  enum class Kind : uint8_t { Bool, Int, Float, Trigger };
  Kind kind = Kind::Bool;
  float value = 0;  // that it starts with
  bool operator==(const AnimationParameter&) const = default;
};
template <>
struct TextForm<AnimationParameter> {
  static std::string ToText(const AnimationParameter& parameter);
  static bool FromText(AnimationParameter& parameter, std::string_view text);
};

/// "Attack and AttackIndex > 0 and after 0.9": all of it has to hold. A trigger counts until a state has followed it.
struct AnimationCondition {
  struct Term {
    std::string parameter;  // none: the part of the clip that has to be over
    enum class Test : uint8_t { After, IsSet, IsNotSet, Equal, NotEqual, Greater, Less } test = Test::IsSet;
    float value = 0;
    int number = -1;  // of the parameter, in the order of the controller: filled when that is loaded
    bool operator==(const Term&) const = default;
  };
  std::vector<Term> terms;
  bool operator==(const AnimationCondition&) const = default;
};
template <>
struct TextForm<AnimationCondition> {
  static std::string ToText(const AnimationCondition& condition);
  static bool FromText(AnimationCondition& condition, std::string_view text);
};

struct AnimationState {
  std::string clip;  // none: of the same name
  float speed = 1;
  float fade = 0.1f;  // seconds in which the state before it fades
  Map<std::string, AnimationCondition> go;
  FIELDS(AnimationState, clip, speed, fade, go)
};

class AnimationController : public Asset {
public:
  /// When it names none it plays those of the figure on its object or below, and moves its joints.
  Ref<ClipSet> clips;
  Map<std::string, AnimationParameter> parameters;
  Map<std::string, AnimationState> states;
  Map<std::string, AnimationCondition> any;
  FIELDS(AnimationController, clips, parameters, states, any)

  /// Throws DataError when a way names a parameter or a state that does not exist.
  void OnLoaded() override;

private:
  void CheckWays(const std::string& from, Map<std::string, AnimationCondition>& ways);
};
ASSET_FOLDER(controllers, AnimationController)

}  // namespace Engine
