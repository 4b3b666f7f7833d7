/*
 * Feeds experience, levels and stage changes to the battle's progress bar and reads the outcome
 * back from its nodes, the time scale and the offers that open. TestHud supplies a running fight
 * whose levels take 10, 20 and 30 points, and the expected fractions follow from these. The first
 * cases change the data on the roguelike system and let the bar catch up; the later ones call the
 * bar's own methods for the stage strip, the objective and the boss. As the display lags behind
 * the data, most checks come after a Pass or inside a Within.
 */
#include "engine/ui/controls/bar.h"
#include "game/battle/boss_intro.h"
#include "game/battle/hud/boss_health_ui_shake.h"
#include "game/battle/hud/hero_util_skill_action_panel.h"
#include "game/pve/campaign_data.h"
#include "tests/battle/hud/test_hud.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(TestHud, "the bar shows a gain in half a second, and never more than was earned") {
  const Bar& fill = *FindNode("Gained")->Get<Bar>();
  real->SetLevelExp(0, 8);
  Pass(0.24f);
  // 8 of the 10 points make 0.8, and 0.24 s is about half of the half second, so about 0.4 is
  // filled by now.
  CHECK(fill.Value() == doctest::Approx(0.4).epsilon(0.04));
  Pass(0.3f);
  CHECK(fill.Value() == doctest::Approx(0.8));

  real->SetLevelExp(0, 9.9f);
  // With frames of 0.3 s two steps already exceed the half second, so a fill that overshoots would
  // show here. 9.9 of 10 has to stop at 0.99 without reaching the next level.
  Time::SetFixedFrame(0.3f);
  Frame(5);
  CHECK(fill.Value() == doctest::Approx(0.99));
  CHECK(Reads("Level") == "LV.0");
}

TEST_CASE_FIXTURE(TestHud, "each level of a gain slows the time and brings an offer, up to the last one") {
  // Two levels at once, with 5 points left over in the third. The bar has to play them one by one,
  // each with its own offer, before it shows the 5.
  real->SetLevelExp(2, 5);
  for (int level : {1, 2}) {
    REQUIRE(Within(2, [&] { return battle->currentLevel == level; }));
    Pass(0.2f);
    CHECK(Time::Scale() == doctest::Approx(0.65).epsilon(0.05));
    REQUIRE(OfferComes());
    Pass(1.5f);
    CHECK(Reads("Level") == "LV." + std::to_string(level));
    CHECK(bar->curExpInCurrentLevel == 0);
    Pick();
  }
  CHECK(!OfferComes());
  CHECK(bar->curExpInCurrentLevel == 5);
  CHECK(Time::Scale() == 1);

  // Level 2 is reached and the table ends with the third, so the second call has nothing left to
  // give: one pick, then no further offer, and a full bar.
  real->ForceLevelUp();
  real->ForceLevelUp();
  Pick();
  CHECK(!bar->CanShowMoreLevels());
  CHECK(!OfferComes());
  CHECK(battle->currentLevel == 3);
  CHECK(FindNode("Gained")->Get<Bar>()->Value() == 1);
}

TEST_CASE_FIXTURE(TestHud, "where the bar stands still it says so, and catches up afterwards") {
  Node* intro = NewNode("Intro");
  SUBCASE("the third stage of the first chapter") { profile->UpdateCurrentRpg(0, 2); }
  SUBCASE("a boss's entrance") { intro->Add<BossIntro>(); }
  real->ForceLevelUp();
  CHECK(!bar->CanShowMoreLevels());
  CHECK(!OfferComes());

  // Lifts both obstacles, whichever of them this run has set up. The level gained meanwhile must
  // not be lost.
  profile->UpdateCurrentRpg(0, 3);
  Destroy(intro);
  CHECK(bar->CanShowMoreLevels());
  CHECK(OfferComes());
}

TEST_CASE_FIXTURE(TestHud, "a level's slow motion and offer wait for what interrupts them") {
  real->ForceLevelUp();
  REQUIRE(Within(1, [&] { return bar->IsShowingChooseSkillPopup(); }));
  Frame(2);
  SUBCASE("the pause") {
    // Taps the node directly, because the overload that takes a name first lets 0.4 s pass, in
    // which the offer could open.
    Tap(*FindNode("PauseButton"));
    CHECK(!Within(3, [] { return Time::Scale() > 0 || BattleUIManager::IsShowingLevelUpPanel(); }));
    Tap("Resume");
  }
  SUBCASE("a banner") {
    HeroUtilSkillActionPanel::ShowHeroUtil(1, [] {});
    CHECK(!Within(1.9f, [] { return Time::Scale() > 0 || BattleUIManager::IsShowingLevelUpPanel(); }));
  }
  SUBCASE("the squad's fall") {
    // Unlike the pause and the banner, this one must give the time back at full speed, while the
    // level is kept until the state is PLAYING again.
    battle->ChangeGameState(BattleState::WAIT_REVIVAL);
    CHECK(!OfferComes());
    CHECK(Time::Scale() == 1);
    battle->ChangeGameState(BattleState::PLAYING);
  }
  SUBCASE("a hidden HUD") {
    hud->ToggleUIGamePlay(false);
    CHECK(Time::Scale() == 1);
    CHECK(!OfferComes());
    hud->ToggleUIGamePlay(true);
  }
  Pick();
  CHECK(!OfferComes());
  CHECK(Time::Scale() == 1);
}

TEST_CASE_FIXTURE(TestHud, "the strip shows the stages around the one that was won, and moves on to the next") {
  // The profile stands in the chapter with index 3, so four entries are needed; the five rounds in
  // each give the "/5" of the texts.
  ServiceContainer::instance->campaignData->levelData.assign(4, {.levelData = {std::vector<DataRound>(5)}});
  // The numbers run from one stage before the won one to two after it, as far as the chapter goes.
  // Round 1 is stage 2 and gives 1 to 4; round 3 is stage 4, which would reach 6 and ends at 5.
  // Moving on changes the heading alone.
  const std::tuple<int, const char*, const char*> cases[] = {{0, "Stage\n1/5 1 2 3", "Stage\n2/5 1 2 3"},
                                                             {1, "Stage\n2/5 1 2 3 4", "Stage\n3/5 1 2 3 4"},
                                                             {3, "Stage\n4/5 3 4 5", "Stage\n5/5 3 4 5"}};
  for (auto [round, before, after] : cases) {
    profile->currentRpgRound = round;
    bar->ToggleTopUIs(true, true, false);
    bar->ShowNextStageUI();
    Pass(0.5f);
    CHECK(!Shows("Objective"));
    CHECK(Reads("StageStrip") == before);
    Pass(2);
    CHECK(Reads("StageStrip") == after);
    bar->HideNextStageUI();
    Pass(0.5f);
    CHECK(!Shows("StageStrip"));
  }
  bar->ShowNextStageUI();
  REQUIRE(Within(1, [] { return Shows("StageStrip"); }));
  CHECK(Within(4, [] { return !Shows("StageStrip"); }));  // by itself, or it would cover the gate
  // The last of five rounds has no next stage, so the strip must stay away.
  profile->currentRpgRound = 4;
  bar->ShowNextStageUI();
  CHECK(!Within(1, [] { return Shows("StageStrip"); }));
}

TEST_CASE_FIXTURE(TestHud, "a new stage's objective and kills show, whatever the last one left") {
  bar->ToggleTopUIs(false, true, false);
  battle->SetKillCount(12);
  bar->HideObjectiveGroup();
  // So short that a fade begun by hiding the group may still run when the next stage shows it; an
  // alpha of 1 proves that no such fade has the last word.
  Pass(0.1f);
  bar->ToggleTopUIs(true, true, false);
  Pass(1);
  REQUIRE(Shows("Objective"));
  CHECK(FindNode("Objective")->Get<AlphaGroup>()->Alpha() == 1);
  CHECK(Reads("Kills") == "12");
}

TEST_CASE_FIXTURE(TestHud, "the boss's bar takes the place of the experience, and stays in place under many hits") {
  bar->ToggleTopUIs(false, false, true);
  CHECK(!Shows("Gained"));
  const Rectangle& area = AreaOf(*Find<BossHealthUIShake>()->node);
  const Vec2 home = area.AnchoredPosition();
  float farthest = 0;
  // A new shake starts every three frames. If each one took the displaced position for its home,
  // the bar would drift further with every hit and pass the limit of 12; the lower limit of 2
  // proves that it moves at all.
  for (int hit = 0; hit < 100; ++hit) {
    bar->ShakeBossHealthUI(), Frame(3);
    farthest = std::max(farthest, glm::distance(area.AnchoredPosition(), home));
  }
  CHECK((farthest > 2 && farthest < 12));
  Pass(0.8f);
  CHECK(glm::distance(area.AnchoredPosition(), home) < 0.01f);
}
