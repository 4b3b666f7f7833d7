#pragma once
#include "engine/graphics/renderer.h"
#include "game/combat/character/damageable.h"

namespace Varnholt {

/// Tilts its object towards the camera, however its parent turns.
class UILookAtCamera : public Component {
public:
  /// In place of the main camera.
  void SetTarget(Node* newTarget) { target = newTarget, settingTargetDone = true; }

  void OnStart() override;
  void OnLate() override;

private:
  FIELDS(UILookAtCamera)

  Ref<Node> target;
  bool settingTargetDone = false;
};

/// The bar above whoever can be hurt, with a second one for a shield; a paler part follows slowly what was lost.
class HealthUI : public UILookAtCamera {
public:
  /// A full bar. Once it has run empty it hides, unless its owner still lives.
  void Init(float maxHealth, IDamageable* newOwner = nullptr);
  /// Nothing while the bar is hidden.
  void UpdateHealth(float newHealth, bool init = false, bool forceSetWhiteAmount = false);
  void UpdateMaxHP(float newHealth, float newMaxHealth);
  void InitShield(float maxShield);
  /// Unless forced, this shows a hidden bar, and hides the whole bar when the shield has run empty.
  void UpdateShield(float newShield, bool forceSetWhiteAmount = false);
  /// As a plain meter, without a paler part.
  void UpdateProgress(float progress);
  void SetWhiteAmount(float newWhiteProgress) { Snap(health, newWhiteProgress); }
  void SetShieldWhiteAmount(float newWhiteProgress) { Snap(shield, newWhiteProgress); }
  /// The paler part of the health still moves.
  bool IsAnimating() const { return health.isAnimating; }

  void OnEnable() override;
  void OnDisable() override { health.isAnimating = shield.isAnimating = false; }

  Ref<Renderer> healthSlider;

private:
  /// Health or shield, in parts of the whole bar.
  struct Meter {
    Parameter progressName, whiteName;
    float max = 0;
    float white = 0, target = 0;
    bool isAnimating = false;
  };

  void Show(Parameter name, float progress);
  void Fill(Meter& meter, float max);
  void Set(Meter& meter, float amount);
  void Snap(Meter& meter, float white);
  bool HasCaughtUp(const Meter& meter) const { return std::abs(meter.white - meter.target) <= thresholdValue; }
  Routine CatchUp(Meter& meter);
  Routine IEAnimateProgress();
  Routine IEAnimateShieldProgress();
  void EndShieldTrail();

  float whiteAnimSpeed = 4;      // part of the gap that closes in a second
  float thresholdValue = 0.01f;  // a gap that is not worth a further step
  FIELDS(HealthUI, healthSlider, whiteAnimSpeed, thresholdValue)

  Ref<IDamageable> owner;
  Meter health{"_Progress", "_WhiteProgress"}, shield{"_ShieldProgress", "_ShieldWhiteProgress"};
  RoutineHandle shieldTrail;
  ParameterValues shown;
};

}  // namespace Varnholt
