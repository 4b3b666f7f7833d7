#pragma once
#include "game/core/singleton.h"
#include "game/data/heroes/hero_data.h"

namespace Engine {
class FlatFigure;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

/// For developers: every hero to unlock, raise and dress, as the tables have it. Nothing costs anything, and nothing is
/// saved.
class HeroesAndGear : public Component {
public:
  void OnStart() override;

  void Choose(int heroId);
  void Unlock();
  /// As many levels as are allowed, up to `count`.
  void LevelUp(int count);
  void LimitBreak();
  /// The next model for that slot, from the simplest to the best.
  void Wear(int slot);

private:
  void MakeCards();
  void Show();
  void ShowStats(const HeroData& hero);
  void ShowCard(Node& card, int heroId);
  Task<> Announce(Task<Node*> loading);
  Task<> ShowFigure();
  Task<> ShowSkills();
  Task<> ShowGear();
  void Say(const std::string& words);

  int chosen = 1;
  std::vector<int> heroes;  // in the order of their cards
  Ref<Node> banner;

  Ref<Node> cards, card;  // where the heroes lie, and what each is copied from
  Ref<Node> upgrades, unlock;
  Ref<Node> skills, gear;
  Ref<Panel> stage, rarity;
  Ref<FlatFigure> figure;
  Ref<Label> heroName, rarityName, level, stats, power, teamPower, price, message;
  FIELDS(HeroesAndGear, cards, card, upgrades, unlock, skills, gear, stage, rarity, figure, heroName, rarityName, level,
         stats, power, teamPower, price, message)
  METHODS(HeroesAndGear, Unlock, LevelUp, LimitBreak, Wear)
};

}  // namespace Varnholt
