#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Engine {
class Animator;
class Label;
class Renderer;
}  // namespace Engine

namespace Varnholt {

/// The portal to the next stage: tells what lies behind it, and moves the run on when a hero walks in.
class CampaignGate : public FastSingleton<CampaignGate> {
public:
  /// It lets heroes in after so many seconds.
  void OpenGate(float timeEnable);
  bool IsOpen() const;

  void OnWake() override;
  void OnContactEnter(Collider& other) override { OnContactStay(other); }
  void OnContactStay(Collider& other) override;

private:
  void SetData();
  Task<> ShowNextTheme();
  Routine ShowSign();
  void LetIn();
  Routine LeadOn();
  void LeaveStage();

  Ref<Node> normalStageBG, bossStageBG, bossVFX;  // the last stage is a boss's
  Ref<Label> titleText;
  Ref<Node> sign;              // with all these; it comes when the strip of stages has left the place over the gate
  Ref<Renderer> gateRenderer;  // the portal
  Ref<Collider> _col;
  Ref<Animator> animator;
  FIELDS(CampaignGate, normalStageBG, bossStageBG, bossVFX, titleText, sign, gateRenderer, _col, animator)
  METHODS(CampaignGate, LetIn)

  bool _isActivated = false;
};

}  // namespace Varnholt
