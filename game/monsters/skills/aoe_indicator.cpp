/*
 * Runs a warning mark from its laying to its end. The helper copies the common prefab, the mark
 * picks its child shape by type, sizes it and switches it on, and from then on the shape keeps the
 * time itself. When the time is up it calls back once and destroys the whole mark, so nobody has
 * to clear away a mark that runs its course.
 */
#include "game/monsters/skills/aoe_indicator.h"

#include "engine/base/log.h"
#include "engine/random/random.h"
#include "engine/time/clock.h"

namespace Varnholt {

constexpr float leastLift = 0.02f, mostLift = 0.1f;  // so that two marks on one spot don't flicker
constexpr float thinnestMark = 0.01f;

// ---- the shapes

void BaseAOEIndicator::Init(Vec3 size, float time, std::function<void()> onComplete) {
  // No axis shrinks to nothing: a size of {2, 1, 0} becomes {2, 1, 0.01}.
  visual->SetLocalScale(glm::max(size, Vec3(thinnestMark)));
  // Remembered once, so that a second Init lifts the shape from its first place and not from the
  // last lift.
  if (!originLocalPos) originLocalPos = node->LocalPosition();
  node->SetLocalPosition(*originLocalPos + up * sharedRandom.Float(leastLift, mostLift));
  timeWarning = time;
  if (onComplete) OnComplete.Add(this, std::move(onComplete));
}

void BaseAOEIndicator::OnEnable() {
  ResetFillAmount();
  isCompleted = false;
}

void BaseAOEIndicator::OnFrame() {
  if (isCompleted) return;
  // The frame that fills the mark still returns here, so completion comes one frame later. With a
  // time of 1 and frames of 0.4 the fill is 0.4, 0.8 and 1, and the fourth frame completes. A time
  // of 0 completes at once, without the division.
  if (counter < timeWarning) return UpdateFill(std::min((counter += Time::Frame()) / timeWarning, 1.0f));
  isCompleted = true;
  OnComplete();
  OnComplete.RemoveAll();
  Hide();
}

void BaseAOEIndicator::Hide() {
  counter = 0;
  node->SetActive(false);
  Destroy(node->Parent());
}

void BoxAOEIndicator::UpdateFill(float amount) {
  static const Parameter FILL_PROPERTY("_FillAmount");
  ParameterValues values;
  values.SetFloat(FILL_PROPERTY, amount);
  fillMeshRenderer->SetValues(values);
}

// ---- whole marks

void AOEIndicator::Init(AOEIndicatorType type, Vec3 size, float time, std::function<void()> onComplete) {
  const Ref<BaseAOEIndicator> shape = dictIndicator.Get(type);
  if (!shape) {
    LogError(node->name + " lacks a shape: add it to its dictIndicator");
    // With no shape to keep the time, onComplete is not called.
    return Destroy();
  }
  shape->Init(size, time, std::move(onComplete));
  shape->node->SetActive(true);
}

AOEIndicator* AOEIndicatorHelper::InstantiateAOEIndicator(Vec3 position, Quat rotation, AOEIndicatorType type,
                                                          float radius, float length, float time,
                                                          std::function<void()> onComplete) {
  if (!instance) return nullptr;
  auto* mark = Copy(*instance->aoeIndicatorPrefab->node, position, rotation)->Get<AOEIndicator>();
  // A radius of 1.5 and a length of 4 give {3, 1, 4}, and for a circle {3, 3, 4}.
  mark->Init(type, {2 * radius, type == AOEIndicatorType::CIRCLE ? 2 * radius : 1, length}, time,
             std::move(onComplete));
  return mark;
}

AOEIndicator* AOEIndicatorHelper::InstantiateAOEIndicator(const Node& at, AOEIndicatorType type, float radius,
                                                          float length, float time, std::function<void()> onComplete) {
  return InstantiateAOEIndicator(at.Position(), at.Rotation(), type, radius, length, time, std::move(onComplete));
}

}  // namespace Varnholt
