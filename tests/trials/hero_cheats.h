/// Pages of the developers' panel for whoever is in the squad.
#pragma once
#include "engine/routines/task.h"
#include "game/data/heroes/hero_data.h"
#include "tests/trials/cheat_pages.h"

namespace Varnholt {

class BaseCard;
class BaseHeroController;

namespace TrialSquad {

/// "ice_bear"; none when there is no such hero.
int IdOf(std::string_view name);
std::vector<std::string> Names();
/// They take the place of the squad.
Task<> Bring(std::vector<int> ids, int level = 1);
/// Who enters the next battle, owned or not.
void SaveTeam(HeroList team);
/// Off, no hero strikes or walks by himself.
void SetFreeWill(bool on);

}  // namespace TrialSquad

/// 0 for the normal attack, then the three skills, then the ultimate: at once, whether it is learned and ready or not.
void UseAtOnce(BaseHeroController& hero, int skill);
/// As if picked.
void TakeCard(BaseCard& card);

struct HeroCheat {
  const char* text;
  void (*apply)(BaseHeroController& hero);
};

class HeroSkillCheats : public CheatPage {
public:
  static std::span<const HeroCheat> All();
  void OnStart() override;

private:
  FIELDS(HeroSkillCheats)
};

/// A button for each card that somebody in the squad can take.
class HeroCardCheats : public CheatPage {
public:
  void OnFrame() override;

private:
  FIELDS(HeroCardCheats)

  std::vector<int> shownFor;  // ids of heroes
};

}  // namespace Varnholt
