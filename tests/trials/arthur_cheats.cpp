/*
 * Fills two pages of buttons that act on the Arthurs in battle. Two constant tables pair a
 * button's text with a function, and each page's OnStart turns one table into buttons. A click
 * passes its table entry to ApplyToAll, which runs the function on every Arthur who is alive at
 * that moment. The tables can also be read through All, without any page.
 */
#include "tests/trials/arthur_cheats.h"

#include "game/battle/battle_controller.h"
#include "game/combat/character/health_component.h"
#include "game/heroes/kits/arthur/arthur_hero.h"
#include "game/heroes/kits/arthur/arthur_holy_aura_skill_config.h"

namespace Varnholt {

namespace {

// The heroes are listed at each click and not when the page is built, so one who joined later is
// reached too. Heroes without an ArthurHero component and dead ones are passed over.
void ApplyToAll(const ArthurCheat& cheat) {
  for (const Ref<BaseHeroController>& hero : BattleController::ListHeroesAll())
    if (auto* arthur = hero->Get<ArthurHero>(); arthur && !arthur->IsDead()) cheat.apply(*arthur);
}

// Teaches the aura first and then deals damage equal to his present health, so at 80 hp the blow
// is 80. The qualified call runs HealthComponent's own TakeDamage even if a derived class
// overrides it. While he is immortal, nothing happens.
void CallHolyAura(ArthurHero& arthur) {
  if (arthur.isImmortal) return;
  arthur.LearnHolyAura({.timeActive = 2, .rateHealingHp = 0.2f});
  arthur.characterHeath->HealthComponent::TakeDamage(arthur.characterHeath->hp, false, false, nullptr, false, false);
}

// Does nothing while the ultimate state lasts, so repeated clicks do not start it again.
void CastJusticeSword(ArthurHero& arthur) {
  if (!arthur.IsInUltimateState()) arthur.ManualUseUltiamte();
}

// Lambdas without captures turn into plain function pointers, which lets the table be constexpr. A
// new entry must not capture anything.
constexpr ArthurCheat skills[] = {
    {"Normal attack", [](ArthurHero& a) { a.NormalAttack(); }},
    {"Power strike", [](ArthurHero& a) { a.UsePowerStrike(); }},
    {"Wing slash", [](ArthurHero& a) { a.UseWingSlash(); }},
    {"Grand cross", [](ArthurHero& a) { a.UseGrandCross(); }},
    {"Justice sword", CastJusticeSword},
    {"Holy aura", CallHolyAura},
    {"Shield", [](ArthurHero& a) { a.GetExtraHealth(0.3f); }},
    {"All ready", [](ArthurHero& a) { a.AllSkillReady(); }},
    {"Refresh sword", [](ArthurHero& a) { a.ForceRefreshUltimate(); }},
    {"Next stage", [](ArthurHero& a) { a.UnloadStuffWhenChangeStage(); }},
};

// The order here is the order of the buttons. Each entry makes a single call, and the table does
// not make sure that a skill's "learn" entry was clicked before its upgrades.
constexpr ArthurCheat cards[] = {
    {"Strike: learn", [](ArthurHero& a) { a.UnlockPowerStrike(); }},
    {"Strike: push", [](ArthurHero& a) { a.UnlockPowerStrike2(1.5f, 0.4f); }},
    {"Strike: damage", [](ArthurHero& a) { a.UnlockPowerStrike3(1.3f, AdditionalCardType::Attack); }},
    {"Strike: mythic", [](ArthurHero& a) { a.UnlockPowerStrikeMythic(1, 1.5f); }},
    {"Slash: learn", [](ArthurHero& a) { a.UnlockWingSlash(); }},
    {"Slash: far", [](ArthurHero& a) { a.UnlockWingSlash2(2); }},
    {"Slash: chance", [](ArthurHero& a) { a.UnlockWingSlash3(0.2f, AdditionalCardType::Chance); }},
    {"Slash: mythic", [](ArthurHero& a) { a.UnlockWingSlashMythic(1, 1.5f); }},
    {"Cross: learn", [](ArthurHero& a) { a.UnlockGrandCross(); }},
    {"Cross: lava", [](ArthurHero& a) { a.UnlockGrandCrossSignature(0.3f, 4); }},
    {"Cross: cooldown", [](ArthurHero& a) { a.UnlockGrandCrossAdditional(0.8f, AdditionalCardType::Cooldown); }},
    {"Cross: mythic", [](ArthurHero& a) { a.UnlockGrandCrossMythic(1, 1.5f, 1.5f); }},
    {"Sword: learn", [](ArthurHero& a) { a.UnlockJusticeSword(); }},
    {"Sword: blast", [](ArthurHero& a) { a.UnlockUltimateLv4(); }},
    {"Sword: reflect", [](ArthurHero& a) { a.UnlockJusticeSwordSignature(0.25f, 0.5f); }},
    {"Sword: mythic", [](ArthurHero& a) { a.UnlockUltimateMythic(5); }},
    {"Free strike", [](ArthurHero& a) { a.ActiveFreeStrike(20, 5); }},
    {"Mega slash", [](ArthurHero& a) { a.ActiveMegaSlash(20, 5); }},
    {"Wide attack", [](ArthurHero& a) { a.UnlockSignatureAttack(); }},
    {"Wider attack", [](ArthurHero& a) { a.UpgradeSignatureAttack(0.25f); }},
    {"Ultimate", [](ArthurHero& a) { a.UnlockUltimate(); }},
    {"Any signature", [](ArthurHero& a) { a.UnlockSignatureDefaultSkill(); }},
    {"Epic skill", [](ArthurHero& a) { a.UnlockEpicSkill(); }},
    {"Boss test", [](ArthurHero& a) { a.UnlockDefaultSkillToTestBoss(); }},
    {"End ultimate", [](ArthurHero& a) { a.ForceEndUltimate(); }},
    {"No burns", [](ArthurHero& a) { a.ForceDisableBurnEffect(); }},
    {"Harmless aura", [](ArthurHero& a) { a.DisableMythicColliderInFTUE(); }},
    {"No push", [](ArthurHero& a) { a.DisableKnockBackInTut(); }},
    {"Clear lava", [](ArthurHero& a) { a.DisableGrandCrossSignature(); }},
    {"Strike next", [](ArthurHero& a) { a.SetPrioritySkillForTut(); }},
};

}  // namespace

// The span only views the table, which lives as long as the program.
std::span<const ArthurCheat> ArthurSkillCheats::All() { return skills; }
std::span<const ArthurCheat> ArthurCardCheats::All() { return cards; }

void ArthurSkillCheats::OnStart() {
  // The loop variable has to stay a reference: the click keeps it beyond the loop, and a copy made
  // for each round would be gone by then.
  for (const ArthurCheat& cheat : skills) AddButton(cheat.text, [&cheat] { ApplyToAll(cheat); });
}

void ArthurCardCheats::OnStart() {
  for (const ArthurCheat& cheat : cards) AddButton(cheat.text, [&cheat] { ApplyToAll(cheat); });
}

}  // namespace Varnholt
