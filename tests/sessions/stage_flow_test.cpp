/*
 * Plays a simulated game through text commands and checks what a campaign run carries over its
 * gates, through kills of the game and into the next run. The fixture brings the game home; a case
 * then may set relic or chapter numbers in the shared singletons, enters the battle, ends stages
 * by calling the battle controller and lets commands or the scripted player lead on. Those numbers
 * have to be set before the battle is entered, as its start depends on them. After a kill, the way
 * home and into the battle is taken again.
 */
#include <doctest/doctest.h>

#include "engine/time/clock.h"
#include "game/backend/qov_app.h"
#include "game/battle/battle_controller.h"
#include "game/battle/hud/battle_ui_manager.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/core/scenes/transition_fx.h"
#include "game/data/service_container.h"
#include "game/heroes/base_hero_controller.h"
#include "game/heroes/skills/base_hero_skill.h"
#include "game/pve/campaign_data.h"
#include "game/pve/pve_data_manager.h"
#include "game/pve/stages/pieces/campaign_gate.h"
#include "game/roguelike/cards/card_db.h"
#include "game/roguelike/cards/neutral_cards.h"
#include "game/roguelike/cards/roguelike_random_rule.h"
#include "game/roguelike/relics/relic_database.h"
#include "game/roguelike/roguelike_system.h"
#include "tests/drivers/kill.h"
#include "tests/drivers/scripted_player.h"
#include "tests/drivers/testbed.h"

using namespace Varnholt;

namespace {

/// Arthur and Lunar, at home before their fifth chapter.
struct StagedRun {
  using Battle = BattleController;

  // The initializer of game has run before this body begins, so commands can be sent although the
  // member is declared last.
  StagedRun() { ComeHome(); }
  void ComeHome() {
    Time::SetFixedFrame(0.05f);
    game.Do("wait Heroes 60\npass 1");
  }
  void Enter() { game.Do("enter battle 60\nawait fight 90"); }
  static const Cards& Picked() { return RoguelikeRandomRule::Instance()->CardsOfRun(); }
  // Looks the hero up on each call, so lambdas built on it can be used again after a restart; at()
  // throws if the squad is smaller.
  static BaseHeroController& Hero(size_t place) { return *Battle::ListHeroesAll().at(place); }
  // Takes the first card in database order that fits. The result is dereferenced at once, so
  // isWanted has to match at least one card.
  static void Give(auto isWanted, bool isWon = false) {
    const Cards cards = RoguelikeRandomRule::Instance()->cardDb->GetAllCards();
    BaseCard& card = **std::ranges::find_if(cards, [&](const Ref<BaseCard>& one) { return isWanted(*one); });
    card.ApplyToSquad(false);
    isWon ? RoguelikeRandomRule::WinCard(card) : RoguelikeRandomRule::Instance()->ChooseCard(card);
  }

  Testbed game{"--player regular --size 54x96"};
};

}  // namespace

TEST_CASE_FIXTURE(StagedRun, "the first stage decides which relic pays out before the fight") {
  RelicRootData& relics = RelicDatabase::Instance()->rootData;
  // Three different numbers, so the level reached tells which of them was paid.
  relics.numBonusLevelInCampaignMode = 1, relics.numBonusLevelInSurvivalChapter = 5;
  relics.numBonusLevelInBossChapter = 15;
  // Index 4 is the fifth chapter, and this is its first stage. Being a reference, it lets the
  // subcases change the campaign data itself before the battle reads it.
  CampaignMapType& kind = ServiceContainer::instance->campaignData->levelData[4].levelData.listRound[0].mapType;
  int levels = 0;
  SUBCASE("explorer") { kind = CampaignMapType::Explorer, levels = 1; }
  SUBCASE("survival") { kind = CampaignMapType::Survival, levels = 5; }
  SUBCASE("boss") { kind = CampaignMapType::Boss, levels = 15; }
  // Leaves levels at 0: a dungeon pays none of the three.
  SUBCASE("dungeon") { kind = CampaignMapType::Dungeon; }
  Enter();
  CHECK(Battle::instance->currentLevel == levels);
  // The list is separated by commas, so 15 levels mean 14 of them. Without levels, max() turns -1
  // into 0.
  CHECK(std::ranges::count(Battle::instance->abilityList, ',') == std::max(levels - 1, 0));

  // Going on to the second stage must not pay the relic again.
  Battle::instance->CallEndGame();
  game.Do("fight stage 90");
  CHECK(Battle::instance->currentLevel == levels);
}

TEST_CASE_FIXTURE(StagedRun, "a run that is continued, however often, is as it was at its last gate") {
  RelicDatabase::Instance()->rootData.numBonusLevelInCampaignMode = 1;
  Enter();
  Give([](BaseCard& card) { return dynamic_cast<MaxHPCard*>(&card); });
  Give([](BaseCard& card) { return card.subCardType == SubCardType::Ultimate && !card.conditionCard; });
  Give([](BaseCard& card) { return dynamic_cast<HPCard3*>(&card); });
  Give([](BaseCard& card) { return card.starStar > 0 && card.CanApply(Hero(0)); }, true);
  // Experience, kills and a dead hero give each part of the state a value that a fresh run
  // wouldn't have.
  RoguelikeSystem::SpawnOrb(ResourceType::EXP, Hero(0).Position(), 130);
  Battle::instance->SetKillCount(41);
  Hero(1).Dead();
  // Everything a continued run has to bring back, as one tuple that can be compared. Of the cards,
  // it counts those that aren't consumable.
  auto state = [] {
    return std::tuple(Hero(0).GetCurrentHp(), Hero(0).MaxHP(), Hero(1).IsDead(), Hero(0).IsUnlockUltimate(),
                      Battle::instance->currentLevel, RoguelikeSystem::instance->Exp(), Battle::instance->KillCount(),
                      std::ranges::count(Picked(), false, [](auto& card) { return card->isConsumeableCard; }));
  };
  // The second pass continues a run that was itself continued, so a loss or gain that adds up with
  // each restart shows too.
  for (int stage = 1; stage <= 2; ++stage) {
    Battle::instance->CallEndGame();
    REQUIRE(game.Kept<ScriptedPlayer>().PlayUntil(game, [] { return Battle::instance->hasGate; }, 60));
    // Half health tells a value that was kept from one that was filled up on entering.
    Hero(0).SetCurrentHp(Hero(0).MaxHP() / 2);
    game.Do("fight stage 90");
    const auto atGate = state();
    game.Do("audit\nkill");
    ComeHome();
    // With the relic active again, a continued run that paid it twice would have a higher level
    // than atGate.
    RelicDatabase::Instance()->rootData.numBonusLevelInCampaignMode = 1;
    Enter();
    // Rounds count from 0, so after the first gate it is 1.
    CHECK(Qov::QovApp::Instance().profile->currentRpgRound == stage);
    CHECK(state() == atGate);
    CHECK(HeroUtilSkillActionPanel::instance->HasUnlockUltimate());
  }
}

TEST_CASE_FIXTURE(StagedRun,
                  "what cards gave lasts for their run, also for the fallen; a giant's second life does not") {
  const auto strike = [] { return Hero(0).skill1->skillData->rateDamage; };
  Enter();
  const float plainStrike = strike(), plainHealth = Hero(0).MaxHP();
  game.Do("take-cards earthbreaker justice_sword stout_heart_1");
  // Measured after the cards and before the ultimate, so these are the maxima with the cards'
  // health but without the second life.
  const float ofGiant = Hero(0).MaxHP(), ofFallen = Hero(1).MaxHP();
  Hero(1).Dead();
  Hero(0).ultimateSkill->UseSkill();
  // The second life has to be there before the run is saved, or the check after the restart would
  // prove nothing.
  REQUIRE(game.RunUntil([&] { return Hero(0).GetCurrentHp() > ofGiant; }, 10));
  Battle::instance->CheckAndNextRound();
  game.Do("audit\nkill");
  ComeHome();
  Enter();
  // The factors multiply and count once each: a plain rate of 1 becomes 3, where adding the
  // bonuses would give 2.5.
  CHECK(strike() == doctest::Approx(plainStrike * 1.5 * 2));
  CHECK(Hero(0).GetCurrentHp() <= ofGiant);
  // This hero was dead when the game was killed, so the health seen here shows that the cards were
  // given back to the dead as well.
  Hero(1).Revival(1);
  CHECK(Hero(1).GetCurrentHp() == ofFallen);

  // Ends the run for good. The next battle is a new run, whose values have to equal the plain ones
  // exactly.
  Battle::instance->GameOver();
  game.Do("wait Home 10\npass 1\ntap Home\nwait Start 20\npass 3");
  Enter();
  CHECK(strike() == plainStrike);
  CHECK(Hero(0).MaxHP() == plainHealth);
}

TEST_CASE_FIXTURE(StagedRun, "levels that a stage didn't show have their cards in the next one") {
  auto lengthenFirstChapter = [] {  // its third stage shows none, and is its last one
    std::vector<DataRound>& stages = ServiceContainer::instance->campaignData->levelData[0].levelData.listRound;
    stages.assign(5, stages[0]);
  };
  // Chapter 0, round 2 is the third stage. Together with an empty saved run it makes the restarted
  // game begin there.
  Qov::QovApp::Instance().profile->UpdateCurrentRpg(0, 2);
  PVEDataManager::Instance()->SaveData(0, 0, 0, 0, {}, {}, {}, {});
  game.Do("restart");
  ComeHome();
  RelicDatabase::Instance()->rootData = {};
  lengthenFirstChapter();
  Enter();
  const std::vector<float>& needed = RoguelikeSystem::instance->config->experiences;
  // Enough for exactly two levels with 5 left over: if they needed 10 and 20, the orb would hold
  // 35. The last three checks look for these two levels, their two cards and the 5.
  RoguelikeSystem::SpawnOrb(ResourceType::EXP, Hero(0).Position(), needed[0] + needed[1] + 5);
  Battle::instance->CallEndGame();
  REQUIRE(game.Kept<ScriptedPlayer>().PlayUntil(game, [] { return Battle::instance->hasGate; }, 60));
  REQUIRE(Battle::instance->currentLevel == 0);
  REQUIRE(game.Kept<ScriptedPlayer>().PlayUntil(game, Battle::IsGameLoading, 60));
  // Goes on in the running battle; the sibling kills the game at the same point, after the gate
  // and before the next fight.
  SUBCASE("of the same battle") {}
  SUBCASE("of a continued one") {
    game.Do("audit\nkill");
    ComeHome();
    lengthenFirstChapter();
    // Only enters, since both subcases share the wait for the fight below.
    game.Do("enter battle 60");
  }
  game.Do("await fight 90");
  Battle::instance->CallEndGame();
  REQUIRE(game.Kept<ScriptedPlayer>().PlayUntil(game, [] { return Battle::instance->hasGate; }, 60));
  CHECK(Battle::instance->currentLevel == 2);
  CHECK(Picked().size() == 2);
  CHECK(RoguelikeSystem::instance->Exp() == 5);
}

TEST_CASE_FIXTURE(StagedRun, "the gate waits for orbs and their cards, and for nothing that never comes") {
  RelicDatabase::Instance()->rootData = {};
  Enter();
  // Far from the hero, so the orb still has a way to go when the stage ends.
  RoguelikeSystem::SpawnOrb(ResourceType::EXP, Hero(0).Position() + forward * 20.0f, 100);
  SUBCASE("an offer is left open") {
    Battle::instance->CallEndGame();
    REQUIRE(game.RunUntil(BattleUIManager::IsShowingLevelUpPanel, 20));
    // Nobody picks a card in these seconds, so an open offer alone has to hold the gate back. The
    // scripted player takes it later.
    game.RunFor(5);
    CHECK(!Battle::instance->hasGate);
  }
  SUBCASE("a level beyond the highest") {
    RoguelikeSystem::instance->SetCustomLevel();
    RoguelikeSystem::instance->ForceLevelUp();
    Battle::instance->CallEndGame();
  }
  SUBCASE("nobody lives when the orbs are called") {
    Battle::instance->CallEndGame();
    Hero(0).Dead(), Hero(1).Dead();
    game.Do("push gift Gem 500\nwait Give up 5");
  }
  // However the subcase went, the gate has to come, with no orb left, the experience credited and
  // no offer open.
  REQUIRE(game.Kept<ScriptedPlayer>().PlayUntil(game, [] { return Battle::instance->hasGate; }, 60));
  CHECK(RoguelikeSystem::instance->listOrbInMap.empty());
  CHECK(Battle::instance->currentLevel > 0);
  CHECK(!BattleUIManager::IsShowingLevelUpPanel());
}

TEST_CASE_FIXTURE(StagedRun, "a squad that falls while the gate's curtain closes is not left behind it") {
  RelicDatabase::Instance()->rootData = {};
  Enter();
  SUBCASE("it may get up in the next stage") {}
  SUBCASE("it has lost") { Battle::instance->hasRevived = true; }
  // Read now, because the flag belongs to the battle and may have changed by the time it is
  // needed.
  const bool isLost = Battle::instance->hasRevived;
  Battle::instance->CallEndGame();
  REQUIRE(game.Kept<ScriptedPlayer>().PlayUntil(game, [] { return TransitionFX::Instance()->isShowing; }, 60));
  // Both fall after the gate was taken but before the next stage is there. A squad that may still
  // get up is asked there; one that has used its revival gets its defeat.
  Hero(0).Dead(), Hero(1).Dead();
  game.Do(isLost ? "wait Defeat 10\npass 2\ntap Home" : "wait Give up 20\npass 0.5\ntap Give up");
}
