/*
 * Carries out the team cards and writes their texts. Lasting cards act in Apply, which gets one
 * hero at a time, hands the card's number to that hero and in most cases spawns the card's effect
 * on the hero's node. Cards that must look at the squad as a whole act in ApplyExtra, which gets
 * no hero and finds its own through LivingHeroes or FallenHeroes. The texts put the same numbers
 * through Percent, so a field that holds a factor has 1 taken off first.
 */
#include "game/roguelike/cards/neutral_cards.h"

#include "game/battle/battle_controller.h"
#include "game/combat/character/health_component.h"
#include "game/core/helpers/random_helper.h"
#include "game/core/texts/localization_manager.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

// ---- for the rest of the battle

void AttackDmgCard::Apply(BaseHeroController& hero, bool isShowEff) {
  hero.IncreaseAtkDamage(buffAtkDmg, isShowEff);
  SpawnVFX(*hero.node);
}
std::string AttackDmgCard::GetDescription() const { return Localized("CARD_TEAM_DAMAGE", {Percent(buffAtkDmg)}); }

void AttackSpeedCard::Apply(BaseHeroController& hero, bool isShowEff) {
  hero.IncreaseAtkSpeed(buffAtkSpd, isShowEff);
  SpawnVFX(*hero.node);
}
std::string AttackSpeedCard::GetDescription() const {
  return Localized("CARD_TEAM_ATTACK_SPEED", {Percent(buffAtkSpd)});
}

void BlockDmgCard::Apply(BaseHeroController& hero, bool isShowEff) {
  hero.IncreaseBlockRate(percent, isShowEff);
  SpawnVFX(*hero.node);
}
std::string BlockDmgCard::GetDescription() const { return Localized("CARD_TEAM_BLOCK", {Percent(percent)}); }

void CooldownReduceCard::Apply(BaseHeroController& hero, bool isShowEff) {
  hero.IncreaseCooldownReduce(percent, isShowEff);
  SpawnVFX(*hero.node);
}
std::string CooldownReduceCard::GetDescription() const { return Localized("CARD_TEAM_COOLDOWN", {Percent(percent)}); }

void CritCard::Apply(BaseHeroController& hero, bool isShowEff) {
  // The cap goes along with the gain, so the limit is left to the hero; the card keeps no running
  // total. The description shows the gain alone.
  hero.IncreaseCritDmg(critDmg, maxCritDmgStack, isShowEff);
  SpawnVFX(*hero.node);
}
std::string CritCard::GetDescription() const { return Localized("CARD_TEAM_CRIT_DAMAGE", {Percent(critDmg)}); }

void CritRateCard::Apply(BaseHeroController& hero, bool isShowEff) {
  hero.IncreaseCritRate(critRate, isShowEff);
  SpawnVFX(*hero.node);
}
std::string CritRateCard::GetDescription() const { return Localized("CARD_TEAM_CRIT_RATE", {Percent(critRate)}); }

void EvasionCard::Apply(BaseHeroController& hero, bool isShowEff) {
  // The one lasting card that spawns no card effect here; what is shown is left to the hero and
  // isShowEff.
  hero.IncreaseEvasion(rate, true, maxRate, isShowEff);
}
std::string EvasionCard::GetDescription() const { return Localized("CARD_TEAM_EVASION", {Percent(rate)}); }

void GreedIsGoodCard::Apply(BaseHeroController& hero, bool) {
  // The range call takes no isShowEff, so the flag is ignored and the effect is spawned either
  // way.
  hero.IncreaseCollectRange(rate);
  SpawnVFX(*hero.node);
}
// The rate is a factor, so only the part above 1 is shown: 1.3 gives 0.3, which reads as 30 %.
std::string GreedIsGoodCard::GetDescription() const { return Localized(cardDescription, {Percent(rate - 1)}); }

void IronFirstCard::Apply(BaseHeroController& hero, bool isShowEff) {
  hero.SetIronFistRate(rateDmg, isShowEff);
  SpawnVFX(*hero.node);
}
std::string IronFirstCard::GetDescription() const {
  // Also a factor: 1.25 is shown as a gain of 25 %, while SetIronFistRate gets the whole 1.25.
  return Localized("CARD_TEAM_NORMAL_DAMAGE", {Percent(rateDmg - 1)});
}

void MaxHPCard::Apply(BaseHeroController& hero, bool isShowEff) {
  hero.IncreaseMaxHP(rate, isShowEff);
  SpawnVFX(*hero.node);
}
std::string MaxHPCard::GetDescription() const { return Localized("CARD_TEAM_HEALTH", {Percent(rate)}); }

void MoveSpeedCard::Apply(BaseHeroController& hero, bool isShowEff) {
  Log("Apply move speed card");
  hero.IncreaseMoveSpd(buffMoveSpd, isShowEff);
  SpawnVFX(*hero.node);
}
// Runs beside Apply: that one speeds up the single hero, this one passes the same share to the
// group controller, and does nothing when there is none.
void MoveSpeedCard::ApplyExtra() {
  if (CharacterGroupController::instance) CharacterGroupController::instance->BuffMoveSpdToTeam(buffMoveSpd);
}
std::string MoveSpeedCard::GetDescription() const { return Localized("CARD_TEAM_MOVE_SPEED", {Percent(buffMoveSpd)}); }

// ---- once

/// Fallen companions stay down.
static Heroes HeroesWho(bool areDead) {
  // The dead are looked for without NPCs and the living with them, so an NPC can be healed but
  // never revived.
  Heroes heroes = areDead ? BattleController::ListHeroesNoNPC() : BattleController::ListHeroesAll();
  // Null entries are dropped before IsDead is called, so callers may dereference whatever the list
  // holds.
  std::erase_if(heroes, [&](const Ref<BaseHeroController>& hero) { return !hero || hero->IsDead() != areDead; });
  return heroes;
}
static Heroes LivingHeroes() { return HeroesWho(false); }
static Heroes FallenHeroes() { return HeroesWho(true); }

static void HealWith(const BaseNeutralCard& card, BaseHeroController& hero, float share) {
  hero.characterHeath->RecoverHP(share);
  card.SpawnVFX(*hero.node);
}

// Works here and not in Apply, because the heroes have to be compared with each other before one
// is healed.
void HPCard1::ApplyExtra() {
  // Kept in a named list because the iterator below points into it; with a temporary, min_element
  // would return no usable iterator.
  const Heroes living = LivingHeroes();
  // Compares health points, not shares: a hero with 300 of 3000 is chosen before one with 350 of
  // 400. On a tie the first in the list wins.
  const auto weakest = std::ranges::min_element(living, {}, [](const auto& hero) { return hero->GetCurrentHp(); });
  // With nobody alive the result is end(), which must not be dereferenced.
  if (weakest != living.end()) HealWith(*this, **weakest, percentHPRecover);
}
std::string HPCard1::GetDescription() const { return Localized("CARD_HEAL_WEAKEST", {Percent(percentHPRecover)}); }

// Heals whichever hero is passed in, with no test of its own for the dead; HPCard3 picks its
// heroes itself.
void HPCard2::Apply(BaseHeroController& hero, bool) { HealWith(*this, hero, percentHPRecover); }
std::string HPCard2::GetDescription() const { return Localized("CARD_HEAL_TEAM", {Percent(percentHPRecover)}); }

void HPCard3::ApplyExtra() {
  for (const auto& hero : LivingHeroes()) HealWith(*this, *hero, percentHPRecover);
}
std::string HPCard3::GetDescription() const { return Localized(cardDescription, {Percent(percentHPRecover)}); }

// Narrows the base condition for one hero. The offer asks whether any living hero passes, so one
// open ultimate is enough.
bool RefreshUltimateCard::CanApply(const BaseHeroController& hero) const {
  return BaseNeutralCard::CanApply(hero) && hero.IsUnlockUltimate();
}
void RefreshUltimateCard::ApplyExtra() {
  // The living are listed afresh, without CanApply, so each ultimate is tested again: with one
  // open and two locked, one is refreshed.
  for (const auto& hero : LivingHeroes())
    if (hero->IsUnlockUltimate()) hero->ForceRefreshUltimate();
}

void ResurrectionCard::ApplyExtra() {
  // Nothing happens when the draw yields no hero. The argument is a share of health, so 1 is full.
  if (const auto hero = RandomHelper::SelectRandom(FallenHeroes())) hero->Revival(1);
}

void ShieldCard::Apply(BaseHeroController& hero, bool) {
  hero.GetExtraHealth(rateExtraHP);
  SpawnVFX(*hero.node);
}
std::string ShieldCard::GetDescription() const { return Localized("CARD_TEAM_SHIELD", {Percent(rateExtraHP)}); }

}  // namespace Varnholt
