#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class BaseHeroController;
class BaseHeroSkill;
class CheatSkillButton;

/// What lies over the sandbox: a button for each skill of the squad, and the panel from which things are spawned.
class CheatModeUI : public Component {
public:
  /// That hero leaves the squad, or joins it.
  void ToggleHero(int id);
  void ToggleObjectPanel();
  /// Whose skills have a button.
  void LoadListSkillHero(const std::vector<Ref<BaseHeroController>>& listHeroes);

private:
  void AddSkillButton(const BaseHeroController& hero, const Ref<BaseHeroSkill>& skill);

  Ref<Node> objectPanel;
  Ref<CheatSkillButton> skillButtonPrefab;
  Ref<Node> listSkillParent;
  FIELDS(CheatModeUI, objectPanel, skillButtonPrefab, listSkillParent)
  METHODS(CheatModeUI, ToggleHero, ToggleObjectPanel)
};

}  // namespace Varnholt
