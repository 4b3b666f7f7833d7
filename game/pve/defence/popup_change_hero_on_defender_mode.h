#pragma once
#include "game/pve/defence/hero_change_card.h"

namespace Varnholt {

/// For developers: all heroes of the player, to be put into the squad of a crystal defence and taken out again.
class PopupChangeHeroOnDefenderMode : public Component {
public:
  void OnEnable() override;

private:
  Ref<HeroChangeCard> heroChangeCard;  // a template
  Ref<Node> parentListHero;
  FIELDS(PopupChangeHeroOnDefenderMode, heroChangeCard, parentListHero)
};

}  // namespace Varnholt
