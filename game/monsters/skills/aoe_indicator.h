/// Marks on the ground where a blow will land. They fill up, and go when they are full.
#pragma once
#include "engine/events/event.h"
#include "engine/graphics/renderer.h"
#include "game/core/singleton.h"

namespace Varnholt {

ENUM(AOEIndicatorType, BOX, CIRCLE, LONG)

/// One shape: an inactive child of a mark.
class BaseAOEIndicator : public Component {
public:
  void Init(Vec3 size, float time, std::function<void()> onComplete);
  /// The whole mark goes.
  void Hide();

  void OnEnable() override;
  void OnFrame() override;

protected:
  virtual void UpdateFill(float /*amount*/) {}
  virtual void ResetFillAmount() { UpdateFill(0); }

private:
  Ref<Node> visual;  // takes the size
  FIELDS(BaseAOEIndicator, visual)

  std::optional<Vec3> originLocalPos;
  float timeWarning = 0, counter = 0;
  bool isCompleted = false;
  Event<> OnComplete;
};

class BoxAOEIndicator : public BaseAOEIndicator {
  void UpdateFill(float amount) override;

  Ref<MeshRenderer> fillMeshRenderer;
  FIELDS(BoxAOEIndicator, fillMeshRenderer)
};

class CircleAOEIndicator : public BaseAOEIndicator {
  void UpdateFill(float amount) override { fillObj->SetLocalScale(Vec3(amount)); }

  Ref<Node> fillObj;
  FIELDS(CircleAOEIndicator, fillObj)
};

class LongAOEIndicator : public BaseAOEIndicator {
  void UpdateFill(float amount) override { fillObj->SetLocalScale({1, 1, amount}); }

  Ref<Node> fillObj;
  FIELDS(LongAOEIndicator, fillObj)
};

/// A circle lies around it; the other shapes begin at it and reach forward.
class AOEIndicator : public Component {
public:
  /// `onComplete` comes after `time` seconds, unless it is destroyed before.
  void Init(AOEIndicatorType type, Vec3 size, float time, std::function<void()> onComplete);
  void Destroy() { Engine::Destroy(node); }

private:
  Map<AOEIndicatorType, Ref<BaseAOEIndicator>> dictIndicator;
  FIELDS(AOEIndicator, dictIndicator)
};

/// Lays the common mark, for skills that have none of their own.
class AOEIndicatorHelper : public FastSingleton<AOEIndicatorHelper> {
public:
  /// `radius` is half the width. None outside a battle.
  static AOEIndicator* InstantiateAOEIndicator(Vec3 position, Quat rotation, AOEIndicatorType type, float radius,
                                               float length, float time, std::function<void()> onComplete = {});
  static AOEIndicator* InstantiateAOEIndicator(const Node& at, AOEIndicatorType type, float radius, float length,
                                               float time, std::function<void()> onComplete = {});

private:
  Ref<AOEIndicator> aoeIndicatorPrefab;
  FIELDS(AOEIndicatorHelper, aoeIndicatorPrefab)
};

}  // namespace Varnholt
