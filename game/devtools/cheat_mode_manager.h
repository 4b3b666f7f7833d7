#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class BaseHeroController;

/// The panel of a battle for testers.
class CheatModeUI : public Component {
public:
  /// Whose skills it offers.
  void LoadListSkillHero(const std::vector<Ref<BaseHeroController>>& heroes) { listHeroes = heroes; }
  const std::vector<Ref<BaseHeroController>>& ListHeroes() const { return listHeroes; }

private:
  FIELDS(CheatModeUI)

  std::vector<Ref<BaseHeroController>> listHeroes;
};

/// Stands in a battle for testers, where heroes hardly die.
class CheatModeManager : public Singleton<CheatModeManager> {
public:
  Ref<CheatModeUI> cheatModeUI;

private:
  FIELDS(CheatModeManager, cheatModeUI)
};

}  // namespace Varnholt
