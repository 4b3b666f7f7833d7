/*
 * Writes a number into a label, at once or through a routine that steps towards it. Value() stores
 * the target and settles where counting starts, Count() runs the routine if the node is active,
 * and OnEnable() takes up a count that is still due. They share countStandsAt, which is empty when
 * no count is pending.
 */
#include "game/core/widgets/counters/number_counter.h"

#include "engine/base/log.h"
#include "engine/format/number.h"
#include "engine/tweens/tween.h"
#include "engine/ui/label.h"
#include "game/data/money_format.h"

namespace Varnholt {

void NumberCounter::OnWake() { text = Get<Label>(); }
void NumberCounter::OnEnable() { Count(); }

void NumberCounter::Value(int newValue) {
  const int held = std::exchange(_value, newValue);
  if (!FindText()) return;
  if (!useAnimatedCount) {
    StopCount();
    text->SetText(ClampValue(newValue));
    if (isAnimateWhenReachTarget) Bump();
    return;
  }
  // A pending count goes on from where it stands if the node is hidden or the target is unchanged.
  // Otherwise, with 10 held, 7 on the label and 20 as the new value, it starts from 10.
  const bool goesOn = countStandsAt && (!node->IsActive() || newValue == held);
  if (!goesOn) countStandsAt = held;
  Count();
}

void NumberCounter::SetValue(int value) {
  _value = value;
  StopCount();
  if (FindText())
    text->SetText(useMoneyFormat ? ClampValue(value) : FormatNumber(value, NumberFormat, Culture::Current()));
}

std::string NumberCounter::ClampValue(int value) { return MoneyFormat::FormatMoney(value, "F1"); }

bool NumberCounter::FindText() {
  if (!text) text = Get<Label>();
  if (!text) LogError(node->name + " has no label to count on");
  return bool(text);
}

void NumberCounter::StopCount() {
  countStandsAt.reset();
  counting.Stop();
}

void NumberCounter::Count() {
  counting.Stop();
  if (countStandsAt && node->IsActive()) counting = StartRoutine(CountText(*countStandsAt, _value));
}

Routine NumberCounter::CountText(int previous, int newValue) {
  float exact = float(newValue - previous) / (Duration * float(CountFPS));
  // Rounds away from zero, so the step is never 0 while a difference remains: 0 to 70 in 30 steps
  // gives 2.33, hence 3. The loop cuts the last step, from 69 to 70, to end exactly on the target.
  int step = int(newValue >= previous ? std::ceil(exact) : std::floor(exact));
  while (previous != newValue) {
    previous += step > 0 ? std::min(step, newValue - previous) : std::max(step, newValue - previous);
    countStandsAt = previous;
    text->SetText(Written(previous));
    // A milestone bumps only when a step lands exactly on it.
    if (std::find(mileStones.begin(), mileStones.end(), previous) != mileStones.end()) Bump();
    co_await Seconds(1 / float(CountFPS));
  }
  countStandsAt.reset();
  if (isClamp) text->SetText(ClampValue(_value));
  if (isAnimateWhenReachTarget) Bump();
}

std::string NumberCounter::Written(int value) const {
  std::string number = useMoneyFormat ? ClampValue(value) : FormatNumber(value, NumberFormat, Culture::Current());
  return hasPercent ? number + unit : number;
}

void NumberCounter::Bump() {
  Tween::Scale(node, scaleUp, duration).With(Ease::InOutSine).OnEnd([this] {
    Tween::Scale(node, scaleDown, duration).With(Ease::InOutSine);
  });
}

}  // namespace Varnholt
