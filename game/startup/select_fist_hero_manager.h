#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

class SelectFistHeroButton;

/// Gives a new player the hero to begin with: one of a few, or the usual one.
class SelectFistHeroManager : public Singleton<SelectFistHeroManager> {
public:
  /// `onChossed` comes once the hero is in the team.
  void Show(std::function<void()> onChossed);
  void ChosenHero(int id);

  void OnStart() override;

private:
  Ref<Node> content;
  std::vector<Ref<SelectFistHeroButton>> listBtn;
  FIELDS(SelectFistHeroManager, content, listBtn)

  std::function<void()> onChosenHero;
};

/// Stands for one of the heroes that a new player can choose.
class SelectFistHeroButton : public Component {
public:
  void SetData(int id) { idHero = id; }
  void OnStart() override;

private:
  int idHero = 0;
  FIELDS(SelectFistHeroButton, idHero)
};

}  // namespace Varnholt
