/*
 * Applies the class cards to a hero and writes their texts. Knight, ranger and rogue cards raise a
 * stat that the hero controller itself offers, while mage and fighter cards need the hero to be of
 * the matching class interface. Only the rogue card passes isShowEff on.
 */
#include "game/roguelike/cards/class_support_cards.h"

#include "game/core/texts/localization_manager.h"
#include "game/heroes/base_hero_controller.h"

namespace Varnholt {

void KnightSupportCard::Apply(BaseHeroController& hero, bool) {
  Log("Knights block more: " + Percent(percentBlockAttack) + "%");
  hero.IncreaseBlockRate(percentBlockAttack);
}
std::string KnightSupportCard::GetDescription() const {
  // The text reads its own field, not percentBlockAttack, so rebalancing the card means changing
  // both numbers.
  return Localized("CARD_CLASS_KNIGHT", {Percent(valueShowDescription)});
}

void MageSupportCard::Apply(BaseHeroController& hero, bool) { As<IMageClass>(hero).SetMageData(dmg, atkRange); }
std::string MageSupportCard::GetDescription() const {
  return isCustomDescription ? Localized("CARD_CLASS_MAGE", {Percent(dmg)}) : BaseCard::GetDescription();
}

void FighterSupportCard::Apply(BaseHeroController& hero, bool) { As<IFighterClass>(hero).SetFighterData(hp, speed); }
std::string FighterSupportCard::GetDescription() const {
  // Speed fills the first slot and health the second, the reverse of the order in Apply.
  return Localized("CARD_CLASS_FIGHTER", {Percent(speed), Percent(hp)});
}

void RangerSupportCard::Apply(BaseHeroController& hero, bool) {
  Log("Rangers reach farther: " + Percent(range) + "%");
  hero.IncreaseRangeAttack(range);
}
std::string RangerSupportCard::GetDescription() const {
  return Localized("CARD_CLASS_RANGER", {Percent(valueShowDescription)});
}

void RogueSupportCard::Apply(BaseHeroController& hero, bool isShowEff) {
  Log("Rogues evade more: " + Percent(evasion) + "%");
  hero.IncreaseEvasion(evasion, false, 0, isShowEff);
}
std::string RogueSupportCard::GetDescription() const {
  return Localized("CARD_CLASS_ROGUE", {Percent(valueShowDescription)});
}

}  // namespace Varnholt
