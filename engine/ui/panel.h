/// Raised surfaces: what windows, buttons, cells and pills are made of.
#pragma once
#include "engine/assets/asset.h"
#include "engine/ui/graphic.h"

namespace Engine {

/// How a surface looks, from the bottom up: a shadow on what lies behind, a lip that gives it thickness, the body with
/// its border, a light rim inside of that, and a gloss over its upper part. What has no size or colour is not there.
class PanelLook : public Asset {
public:
  Paint fill{Color::Hex(0xffffff)};
  float radius = 28;
  float border = 5;
  Color borderColor = Color::Hex(0x1b2340);

  float lip = 0;  // as high as what a finger can press down
  Paint lipColor{Color::Hex(0x1b2340)};

  float rim = 0;
  Color rimColor{1, 1, 1, 0.35f};

  float gloss = 0;  // part of the height
  Paint glossColor{Color{1, 1, 1, 0.4f}, Color{1, 1, 1, 0.08f}};

  float shadow = 0;  // how far it spreads
  float shadowFall = 0;
  Color shadowColor{0, 0, 0, 0.35f};
  FIELDS(PanelLook, fill, radius, border, borderColor, lip, lipColor, rim, rimColor, gloss, glossColor, shadow,
         shadowFall, shadowColor)

  /// `pressed` from 0 to 1: how far the body has sunk into its lip.
  void Draw(DrawList& list, const Rect& box, const Paint& tint, float pressed) const;
};
ASSET_FOLDER(panels, PanelLook)

class Panel : public Graphic {
public:
  Panel() { stopsTouches = true; }

  const Ref<PanelLook>& Look() const { return look; }
  void SetLook(const Ref<PanelLook>& look);
  void SetPressed(float depth);
  /// Without colours, as for what can't be used now.
  void SetGrey(bool isGrey);

  void Draw(DrawList& list) override;

private:
  Ref<PanelLook> look;
  bool grey = false;
  float pressed = 0;
  FIELDS(Panel, look, grey)
};

}  // namespace Engine
