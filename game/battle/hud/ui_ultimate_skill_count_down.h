#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

class BaseHeroController;

/// One hero's ultimate: locked, cooling down or ready; grey while the hero lies.
class UIUltimateSkillCountDown : public Component {
public:
  bool IsFree() const { return !hero; }
  /// -1 while it is free.
  int HeroId() const;
  void LoadData(BaseHeroController& owner);
  /// When it shows that hero.
  void UnlockUltimate(int heroId);

  void OnLate() override;

private:
  Task<> LoadIcon();
  void Refresh();

  Ref<Panel> frame;
  Ref<ImageView> backImg, fillImg;
  Ref<Label> txtCountdown;
  Ref<Node> lockObj, vfx;
  FIELDS(UIUltimateSkillCountDown, frame, backImg, fillImg, txtCountdown, lockObj, vfx)

  Ref<BaseHeroController> hero;
  bool isUnlocked = false;
};

}  // namespace Varnholt
