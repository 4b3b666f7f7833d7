#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ClipPlayer;
class Label;
}  // namespace Engine

namespace Varnholt {

class HeroCardUI;
class HeroDetailCardUI;

/// Springs out of a card of the collection and stays over it: the hero's name, and what can be done with him.
class SelectedItemHero : public Component {
public:
  static constexpr const char *HeroSelectedAnim = "HeroSelected", *HeroDeselectedAnim = "HeroDeselected";

  /// 0 while it belongs to nobody.
  int Id() const;
  void SetData(HeroDetailCardUI& target, bool playAnim);
  /// Knows the hero without being seen.
  void SetDataSilent(HeroDetailCardUI& target);
  void UpdateUI();
  void UpdateAllUIs();
  void UpdateUpgradeUI();
  void Hide();
  /// After a pack with this hero was bought.
  void OnBuyFinish();

  // For a guidance that leads through this panel.
  void CheckTut();

  void OnStart() override;
  void OnLate() override;

private:
  void TakeTarget(HeroDetailCardUI& target);
  void FollowTarget();
  void Play(const char* clip, const char* whenDone);
  void OnDoneShow();
  void OnDoneHide();
  void Close();
  void OnEquip();
  void OnDetail();
  void CheckShowTut();
  void CheckTutEquip();

  Ref<Varnholt::HeroCardUI> heroCardUI;
  Ref<Label> nameText;
  Ref<Button> closeButton, detailButton, equipButton;
  Ref<Label> txtInfo;
  Ref<ClipPlayer> anim;
  FIELDS(SelectedItemHero, heroCardUI, nameText, closeButton, detailButton, equipButton, txtInfo, anim)
  METHODS(SelectedItemHero, OnDoneShow, OnDoneHide, CheckShowTut, CheckTutEquip)

  Ref<HeroDetailCardUI> _target;
};

}  // namespace Varnholt
