/*
 * Opens the panel of learned cards from the pause, from an offer and directly, and checks its
 * columns, its headings and where closing it leads. Cards are chosen through the shared rule
 * before the panel is shown, because the panel displays what has been learned by then. Time must
 * stay stopped until the pause or the offer behind the panel is itself finished.
 */
#include "game/battle/offer/learned_skill_panel.h"
#include "game/battle/offer/learned_skill_button.h"
#include "game/pve/defence/defender_data.h"
#include "game/pve/rushes/farm_mode_manager.h"
#include "tests/battle/hud/test_hud.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(TestHud, "the learned cards stand under their heroes, and lead back to the pause") {
  const auto& deck = RoguelikeRandomRule::Instance()->cardDb->arthurCards;
  // Card 0 is learned once and card 1 three times, which gives two buttons, the second with three
  // stars.
  for (size_t card : {0, 1, 1, 1}) RoguelikeRandomRule::Instance()->ChooseCard(*deck[card]);
  // Members count from 0 and the panel's heroes from 1, so this is Hero3, whose avatar must stay
  // hidden below.
  Member(2).isNPC = true;
  Tap("PauseButton");
  Tap("LearnedCards");
  CHECK(!Shows("PausePanel"));
  CHECK(Time::Scale() == 0);
  CHECK(Reads("Round") == "Chapter 4");
  Pass(0.5f);

  auto columns = FindNode("LearnedCardsPanel")->GetAllInChildren<LearnedSkillButton>();
  REQUIRE(columns.size() == 2);
  CHECK(TestOffer::StarsOn(*columns[1]->node) == 3);
  CHECK(FindNode("Hero2")->FindChild("Avatar")->IsActive());
  CHECK(!FindNode("Hero3")->FindChild("Avatar")->IsActive());
  // No team card was chosen, so that part of the panel is left out.
  CHECK(!Shows("TeamCards"));  // nor its heading

  Tap("CloseLearned");
  CHECK(Shows("PausePanel"));
  // Closing the panel is not resuming: the pause still holds the time until its own button is
  // tapped.
  CHECK(Time::Scale() == 0);
  Tap("Resume");
  CHECK(Time::Scale() == 1);
}

TEST_CASE_FIXTURE(TestHud, "in a raid too, only the heroes that came have a column") {
  battle->battleMode = BattleMode::Pvp;
  Member(2).isNPC = true;
  // The panel is inactive until now, so the search has to include inactive nodes.
  Find<LearnedSkillPanel>(true)->node->SetActive(true);
  CHECK(FindNode("Hero2")->FindChild("Avatar")->IsActive());
  CHECK(!FindNode("Hero3")->FindChild("Avatar")->IsActive());
}

TEST_CASE_FIXTURE(TestHud, "from an offer the learned cards lead back to it") {
  // With a team card learned beforehand, the offer has something to list and the team part shows.
  RoguelikeRandomRule::Instance()->ChooseCard(GetAsset<BaseCard>("cards/team/magnet"));
  hud->ShowChooseSkillPopup();
  // The popup may not exist yet in the first frames, so its presence is tested before it is asked
  // anything.
  REQUIRE(Within(4, [] { return Find<ChooseSkillPopup>() && Find<ChooseSkillPopup>()->IsWaitingForPick(); }));
  Tap("LearnedSkills");
  CHECK((Shows("LearnedCardsPanel") && Shows("TeamCards")));
  Tap("CloseLearned");
  CHECK(!Shows("PausePanel"));
  // The offer has survived the detour: it still takes a pick and then lets the time run.
  Pick();
  CHECK(Within(2, [] { return Time::Scale() == 1; }));
}

TEST_CASE_FIXTURE(TestHud, "the learned cards say where the squad is, in every mode") {
  // Groups of 4 divide the 20 rounds into 5 stages, and round 20 belongs to the fifth, hence
  // "Stage 5 / 5".
  ServiceContainer::instance->defenderData->countLeveToSave = 4;
  ServiceContainer::instance->defenderData->defenderRoundDatas.resize(20);
  profile->defenderRound = 20, profile->currentTowerBossLevel = 7;
  // The farm modes show the level plus one: 2 becomes "Stage 3" and 4 becomes "Stage 5". The boss
  // tower shows its level 7 as it is.
  profile->soulTowerLevel = 2, profile->coinTowerLevel = 4;
  FarmModeManager& farm = *managers->Add<FarmModeManager>();
  struct Case {
    BattleMode mode;
    FarmResourceType farmed;
    std::string round, stage;
  };
  for (const Case& one : {Case{BattleMode::Defender, FarmResourceType::Coin, "Stage 5 / 5", "Wave 0"},
                          {BattleMode::Tower, FarmResourceType::Coin, "Boss tower", "Floor 7"},
                          {BattleMode::FarmResources, FarmResourceType::Soul, "Soul Rush", "Stage 3"},
                          {BattleMode::FarmResources, FarmResourceType::Coin, "Gold Rush", "Stage 5"},
                          {BattleMode::Pvp, FarmResourceType::Coin, "", ""}}) {
    battle->battleMode = one.mode, farm.resourceType = one.farmed;
    // The mode is set before the panel is switched on, and the panel goes off again at the end of
    // each turn, so every mode gets a fresh showing.
    Find<LearnedSkillPanel>(true)->node->SetActive(true);
    CHECK(Shows("Raid") == (one.mode == BattleMode::Pvp));
    // A hidden label counts as empty text, which is what the raid expects for both lines.
    CHECK((Shows("Round") ? Reads("Round") : "") == one.round);
    CHECK((Shows("Stage") ? Reads("Stage") : "") == one.stage);
    Find<LearnedSkillPanel>()->node->SetActive(false);
  }
}
