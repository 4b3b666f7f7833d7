#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// A number that counts to its next value instead of jumping there.
class NumberCounter : public Component {
public:
  int Value() const { return _value; }
  /// Counts there from the value it held, not from the number on its way. Hidden, it counts once it is shown,
  /// also when it was hidden on its way.
  void Value(int newValue);
  /// At once.
  void SetValue(int value);
  /// Whether it counts, and bumps at the end.
  void SetAnimated(bool on) { useAnimatedCount = isAnimateWhenReachTarget = on; }
  static std::string ClampValue(int value);

  void OnWake() override;
  void OnEnable() override;

private:
  void Count();
  void StopCount();
  Routine CountText(int previous, int newValue);
  bool FindText();
  std::string Written(int value) const;
  void Bump();

  bool useMoneyFormat = false;
  int CountFPS = 30;   // steps a second
  float Duration = 1;  // seconds
  std::string NumberFormat = "N0";
  int _value = 0;
  bool hasPercent = true;
  std::vector<int> mileStones;  // steps that bump
  float scaleUp = 1.5f, scaleDown = 1;
  float duration = 0.2f;  // seconds of each half of a bump
  bool isAnimateWhenReachTarget = false;
  std::string unit = "%";
  bool isClamp = false;  // ends with the short form of the number
  bool useAnimatedCount = true;
  FIELDS(NumberCounter, useMoneyFormat, CountFPS, Duration, NumberFormat, _value, hasPercent, mileStones, scaleUp,
         scaleDown, duration, isAnimateWhenReachTarget, unit, isClamp, useAnimatedCount)

  Ref<Label> text;
  RoutineHandle counting;
  std::optional<int> countStandsAt;  // until the count has ended
};

}  // namespace Varnholt
