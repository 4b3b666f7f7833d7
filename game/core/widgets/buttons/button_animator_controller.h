#pragma once
#include "game/core/widgets/buttons/icon_button_controller.h"

namespace Engine {
class Animator;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

/// A button of the bottom bar: the chosen one swells, a feature that is not open yet shows a lock.
class ButtonAnimatorController : public IconButtonController {
public:
  void Click() override;
  void UnClick() override;
  void EnableButton();
  void LockButton();
  bool HasUnlocked() const { return hasUnlocked; }

  void OnDestroy() override;

private:
  void Show(bool isUnlocked);

  Ref<Node> lockObj;
  Ref<Animator> _animator;
  Ref<Rectangle> _rectTF;
  bool hasUnlocked = true;
  FIELDS(ButtonAnimatorController, lockObj, _animator, _rectTF, hasUnlocked)
};

}  // namespace Varnholt
