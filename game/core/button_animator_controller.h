#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
class Button;
class ImageView;
class Rectangle;
}  // namespace Engine

namespace Varnholt {

/// A button of the bottom bar: the chosen one swells, a feature that is not open yet shows a lock.
class ButtonAnimatorController : public Component {
public:
  Engine::Button& Button() const { return *_button; }
  void AddListener(std::function<void()> action);
  /// As if a finger had clicked it.
  void Invoke();
  void Click();
  void UnClick();
  void EnableButton();
  void LockButton();
  bool HasUnlocked() const { return hasUnlocked; }

  void OnDestroy() override;

private:
  void Show(bool isUnlocked);

  Ref<ImageView> imgIcon;
  Ref<Node> lockObj;
  Ref<Engine::Button> _button;
  Ref<Animator> _animator;
  Ref<Rectangle> _rectTF;
  bool hasUnlocked = true;
  FIELDS(ButtonAnimatorController, imgIcon, lockObj, _button, _animator, _rectTF, hasUnlocked)
};

}  // namespace Varnholt
