#pragma once
#include "engine/events/shared.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Lets its object, an alpha group, flash up when an event is raised; what is raised meanwhile doesn't count.
class DamageAlertImage : public Component {
public:
  void OnStart() override;
  void OnDestroy() override;

  void FadeImage();
  void FadeOut();
  void SetAlpha(float alpha);

private:
  void OnFadeComplete() { isFading = false; }

  float fadeDuration = 1;  // seconds, each way
  Ref<GameEvent> onDamagedEvent;
  FIELDS(DamageAlertImage, fadeDuration, onDamagedEvent)

  bool isFading = false;
};

}  // namespace Varnholt
