#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Label;
class Panel;
class PanelLook;
}  // namespace Engine

namespace Varnholt {

/// A hero wherever the hero screens show one: portrait, frame of its rarity, level and power, or a lock.
class HeroCardUI : public Component {
public:
  void SetData(int id, bool isUnlocked);
  void UpdateAllUIs();

private:
  Task<> LoadPortrait();

  Ref<ImageView> icon;
  Ref<Panel> imgFrame;
  Ref<Label> txtName, txtLevel, txtPower;
  Ref<Node> power, lockObj;
  Ref<PanelLook> lockFrameSprite;
  FIELDS(HeroCardUI, icon, imgFrame, txtName, txtLevel, txtPower, power, lockObj, lockFrameSprite)

  int _id = 0;
  bool isUnlocked = false;
};

}  // namespace Varnholt
