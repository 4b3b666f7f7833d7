#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"
#include "game/data/heroes/character_stats.h"

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

class HeroInListCheat;

/// What the stats of each hero in the scene are at the moment.
class ShowHeroInfor : public Component {
public:
  void ShowListHero();
  void Show(const CharacterStasConfig& cp, const std::string& name);

  void OnStart() override;

private:
  Ref<Label> healthText, attackText, armorText, attackSpeedText, criticalChanceText, criticalDamageText,
      dodgeChanceText, healthRegenerationText, attackRangeText, nameText;
  Ref<Button> btnShow;
  Ref<HeroInListCheat> heroInList;  // the template of an entry
  Ref<Node> listHero, heroInfo;
  Ref<Node> parentListHero;  // its first child stays, hidden
  FIELDS(ShowHeroInfor, healthText, attackText, armorText, attackSpeedText, criticalChanceText, criticalDamageText,
         dodgeChanceText, healthRegenerationText, attackRangeText, nameText, btnShow, heroInList, listHero, heroInfo,
         parentListHero)
};

/// One of them. It answers once its picture is there.
class HeroInListCheat : public Component {
public:
  Task<> SetData(int id, CharacterStasConfig cf, std::string name, Ref<ShowHeroInfor> showHeroInfor);

  void OnWake() override;

private:
  void ShowStats();

  Ref<ImageView> image;
  FIELDS(HeroInListCheat, image)

  std::string nameHero;
  CharacterStasConfig config;
  Ref<ShowHeroInfor> ShowX;
};

}  // namespace Varnholt
