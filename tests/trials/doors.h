/// Ways from one scene to another, as buttons use them, and a scene that can replace itself.
#pragma once
#include "engine/scenes/component.h"

namespace Engine {

class Label;

/// `click: Open(crowd)`: the operation of a button that leads to another scene.
class SceneDoor : public Component {
public:
  void Open(const std::string& scene);

private:
  FIELDS(SceneDoor)
  METHODS(SceneDoor, Open)
};

/// There is never more than one, also while its scene replaces itself: the old one is gone before the new one wakes.
class Guestbook : public Component {
public:
  void OnWake() override;
  void OnDestroy() override;

private:
  Ref<Label> text;
  FIELDS(Guestbook, text)
};

}  // namespace Engine
