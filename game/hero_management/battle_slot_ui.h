#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ClipPlayer;
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class HeroCardUI;
class ModelView;

/// One of the three places in the team: the hero who stands there, or room for one.
class BattleSlotUI : public Component {
public:
  static constexpr int lockedIndex = 2;  // the slot that a later chapter opens

  void SetIndex(int index) { _index = index; }
  /// 0 while it is empty.
  int HeroId() const;
  const Ref<Varnholt::HeroCardUI>& Card() const { return heroCardUI; }
  const Ref<Button>& GetButton() const { return btnClick; }

  void ShowHeroCard(int id);
  void ShowEmpty();
  void UpdateAllUIs();

  /// It shakes: a hero can be put there.
  void Vibrate();
  void Stop();
  void ShowSelecting(bool isShown) { glowVfx->SetActive(isShown); }
  void ShowUnlockVfx() { StartRoutine(Unlock()); }

  void OnStart() override;
  void OnDisable() override { unlockVfx->SetActive(false); }

private:
  bool IsLocked() const;
  void OnClick();
  void OnRemove();
  Task<> ShowFigure(int id);
  Routine Unlock();

  Ref<Varnholt::HeroCardUI> heroCardUI;
  Ref<Node> empty;
  Ref<ImageView> imgPlus;
  Ref<Sprite> plusEmptySpr, plusGlowSpr;
  Ref<Node> glowVfx, unlockVfx;
  Ref<Node> lock;
  Ref<Label> txtUnlock;  // and when it opens
  Ref<Button> btnClick, btnRemove;
  Ref<ClipPlayer> anim;
  Ref<ModelView> view;
  Ref<Node> stand;  // of the figure in that view
  FIELDS(BattleSlotUI, heroCardUI, empty, imgPlus, plusEmptySpr, plusGlowSpr, glowVfx, unlockVfx, lock, txtUnlock,
         btnClick, btnRemove, anim, view, stand)

  int _index = 0;
  int figureId = 0;  // of the hero who stands there, or is on the way
  Ref<Node> figure;
};

}  // namespace Varnholt
