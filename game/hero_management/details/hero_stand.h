#pragma once
#include "engine/data/curve.h"
#include "engine/routines/task.h"
#include "engine/ui/pointer.h"
#include "game/core/names.h"

namespace Engine {
class Material;
class Renderer;
}  // namespace Engine

namespace Varnholt {

class HeroSkinChooser;
class ModelView;

/// A hero on a pedestal. A finger turns him, a tap has him show off.
class HeroStand : public Component, public Pressable, public Draggable {
public:
  /// In place of whoever stands there. Of two calls only the later one brings its hero, however long each takes.
  Task<> LoadHero(int heroId);
  void Clear();

  /// In the look that he has earned.
  void RefreshVisual();
  void PreviewLimitBreak();
  void Glow();

  void OnFrame() override;
  void OnDisable() override { EndGlow(); }
  void OnClick(const Pointer&) override { ShowOff(); }
  void OnDragBegin(const Pointer&) override { isHeld = true; }
  void OnDrag(const Pointer& finger) override;
  void OnDragEnd(const Pointer&) override { isHeld = false; }

private:
  void ShowOff();
  void Turn(float degrees);
  Routine GlowUp(int heroId);
  void EndGlow();

  Ref<ModelView> view;
  Ref<Node> pedestal;                       // in the studio of the view
  Curve biasCurve, powerCurve, scaleCurve;  // of the glow
  float upgradeVfxDuration = 2;             // seconds
  FIELDS(HeroStand, view, pedestal, biasCurve, powerCurve, scaleCurve, upgradeVfxDuration)

  struct Skin {
    Ref<Renderer> renderer;
    Ref<Material> usual;
  };
  int loads = 0, shownId = 0;
  Ref<HeroSkinChooser> hero;
  std::vector<Skin> skins;
  RoutineHandle glowing;
  bool isHeld = false;
  float turned = 0, spin = 0;  // degrees, degrees a second
};

}  // namespace Varnholt
