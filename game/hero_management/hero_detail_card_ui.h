#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ClipPlayer;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class ButtonTapSound;
class HeroCardUI;
class HeroManagementUI;

/// A hero of the collection: a card to tap, with marks for whoever is new or in the team.
class HeroDetailCardUI : public Component {
public:
  /// A fake hero, who is only announced, brings his icon and takes no tap.
  void SetData(int index, int id, HeroManagementUI* screen, bool isFake, bool isUnlocked, const Ref<Sprite>& iconSpr);
  int Id() const;
  int Index() const { return _index; }
  const Ref<Varnholt::HeroCardUI>& Card() const { return heroCardUI; }
  const Ref<Button>& GetButton() const { return button; }

  void UpdateAllUIs();
  void UpdateUpgradeUI();

  void ShowSelecting(bool isShown);
  /// It shakes: a tap puts the hero into the team.
  void ShowSelectable();
  void Stop();

private:
  void OnCardClicked();
  void ShowEquipStatus();

  Ref<Node> tagNew;
  Ref<Varnholt::HeroCardUI> heroCardUI;
  Ref<Node> imgEquipStatus;
  Ref<Node> vfxSelected;
  Ref<ClipPlayer> anim;
  Ref<Button> button;
  Ref<ButtonTapSound> tapSound;
  FIELDS(HeroDetailCardUI, tagNew, heroCardUI, imgEquipStatus, vfxSelected, anim, button, tapSound)

  Ref<HeroManagementUI> screen;
  int _index = 0;
};

}  // namespace Varnholt
