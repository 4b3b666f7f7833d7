#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Engine {
class Animator;
class Collider;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

/// The portal to the next stage: tells what lies behind it, and moves the run on when a hero walks in.
class CampaignGate : public FastSingleton<CampaignGate> {
public:
  /// It lets heroes in after so many seconds.
  void OpenGate(float timeEnable);

private:
  FIELDS(CampaignGate)
};

}  // namespace Varnholt
