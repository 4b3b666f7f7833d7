#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class InputField;
}  // namespace Engine

namespace Varnholt {

/// Its buttons are the first three heroes, who leave the squad or join it.
class SelectHeroPanel : public Component {
public:
  void OnStart() override;

private:
  std::vector<Ref<Button>> heroButtons;
  FIELDS(SelectHeroPanel, heroButtons)
};

/// Any other hero.
class CheatHeroButton : public Component {
public:
  void OnStart() override;

private:
  int heroId = 0;
  Ref<Button> button;
  FIELDS(CheatHeroButton, heroId, button)
};

/// Notes the level typed for a hero, and leaves the hero as it is.
class SelectHeroButton : public Component {
public:
  void OnStart() override;

private:
  void SetHeroLevel();

  Ref<InputField> inputLevel;
  int hero = 0;
  Ref<Button> setHeroLevelButton;
  FIELDS(SelectHeroButton, inputLevel, hero, setHeroLevelButton)
};

}  // namespace Varnholt
