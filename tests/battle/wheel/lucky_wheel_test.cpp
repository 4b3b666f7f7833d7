/*
 * Plays the lucky wheel of a battle from its popup to the paid prize, with taps and simulated
 * seconds. The fixture prepares the tables, the card and the videos that a prize or a re-spin
 * draws on. A case sets weights, saved progress or cards before it calls Spin, so that the draw
 * meets them. Payment is then read from the battle's counters, the card's count and the heroes'
 * health.
 */
#include "engine/services/marketing.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/hud/popup_canvas.h"
#include "game/battle/wheel/lucky_wheel_controller.h"
#include "game/battle/wheel/lucky_wheel_reward_config.h"
#include "game/battle/wheel/lucky_wheel_reward_ui.h"
#include "game/combat/character/hero_health_component.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/home/expedition/afk_collect_controller.h"
#include "tests/battle/hud/test_hud.h"
#include "tests/core/ads/ready_video.h"

using namespace Varnholt;

namespace {

using Type = LuckyWheelRewardType;

/// In the fourth chapter, where a period away brings 120 coins and 9 souls. One re-spin is open, and one mythic card.
struct AtWheel : TestHud {
  // A reference into the asset, not a copy: weights that a case writes here change the table
  // itself.
  std::vector<LuckyWheelReward>& rewards = GetAsset<LuckyWheelRewardConfig>("lucky_wheel").rewards;
  CountedCard& mythic = static_cast<CountedCard&>(*RoguelikeRandomRule::Instance()->cardDb->arthurCards[0]);

  AtWheel() {
    AddVideos(*managers);
    Copy(GetAsset<Node>("core/pictures"), managers);
    mythic.cardRarity = CardRarity::Mythic;
    std::vector<GameAfkCollectConfig> table(5);
    // Levels run from 1 to 5, and only level 4 holds 9 souls and 120 coins. The others hold 1 and
    // 2, so a prize from a wrong row can't pass for the right one.
    for (int level = 1; GameAfkCollectConfig & row : table) {
      row.level = level++;
      const bool isOurs = row.level == 4;
      row.listReward = {{ItemCategory::Currency, int(CurrencyType::Soul), isOurs ? 9 : 1},
                        {ItemCategory::Currency, int(CurrencyType::Coin), isOurs ? 120 : 2}};
    }
    managers->Add<AfkCollectController>()->Setup(table);
    Pass(3);
    managers->Add<Qov::RemoteConfigSDK>()->remoteConfigData.rerollLuckyWheelCount = 1;
  }

  void Spin() {
    PopupCanvas::instance->ShowLuckyWheelUI();
    CHECK(Time::Scale() == 0);
    Tap("Spin");
    Tap("Skip");
  }
  /// As a second finger would, whatever shows by now.
  static void Click(std::string_view name) {
    // Presses the first button of that name and stops there. Where none has the name, nothing
    // happens, so a late click doesn't fail the case.
    for (Button* button : FindAll<Button>(true))
      if (button->node->name == name) return button->Click();
  }
};

}  // namespace

TEST_CASE_FIXTURE(AtWheel, "after a lost newest chapter the wheel stops at the skill, and pays it once") {
  PlayerPrefsData::SetHasLostLastChapter(true);
  Spin();
  SUBCASE("as it stands") {}
  SUBCASE("while it spins again") {
    Tap("SpinAgain");
    REQUIRE(Within(3, [] { return !Shows("SpinAgain"); }));
  }
  SUBCASE("while a video is under way") {
    AdMediation::Get().secondsOfVideo = 3;
    Click("SpinAgain");
  }
  for (int taps = 0; taps < 3; ++taps) Click("Claim");
  Tap("TakePrize");
  Click("TakePrize");
  CHECK(mythic.applied == 1);
  CHECK(Time::Scale() == 1);
  CHECK(Within(2, [&] { return battle->hasGate; }));
  // Longer than the 3 seconds of the video, so a re-spin that it still brought would show here as
  // a popup or a second payment.
  Pass(5);
  CHECK(!Shows("LuckyWheelPopup"));
  CHECK(mythic.applied == 1);
}

TEST_CASE_FIXTURE(AtWheel, "the wheel spins again for a video, as often as a remote value says") {
  // Counts the segments at full alpha: a single one once the wheel has stopped, all of them while
  // it turns.
  const auto standOut = [] {
    return std::ranges::count_if(FindAll<LuckyWheelRewardUI>(), [](const LuckyWheelRewardUI* segment) {
      return segment->node->GetInChildren<AlphaGroup>()->Alpha() == 1;
    });
  };
  Spin();
  CHECK(Within(1, [&] { return standOut() == 1; }));
  AdMediation::Get().playerSkips = true;
  Tap("SpinAgain");
  Pass(2);
  CHECK(Shows("SpinAgain"));
  AdMediation::Get().playerSkips = false;
  Pass(3);
  Tap("SpinAgain");
  REQUIRE(Within(3, [] { return Shows("Skip"); }));
  CHECK(standOut() == int(rewards.size()));
  Tap("Skip");
  CHECK(Shows("Claim"));
  CHECK(Within(1, [&] { return standOut() == 1; }));
  CHECK(!Shows("SpinAgain"));
}

TEST_CASE_FIXTURE(AtWheel, "each segment pays what it shows") {
  const auto healthOf = [&](int index) {
    const auto& health = static_cast<HeroHealthComponent&>(*Member(index).characterHeath);
    return health.hp + health.CurrentShield();
  };
  // Gives 100, 150 and 200, so hero 0 is the weakest: healing for one must lift that hero above
  // 100 and leave hero 1 no higher than 150.
  for (int index : {0, 1, 2}) Member(index).SetCurrentHp(100 + 50 * float(index));
  Type type = Type::COIN;
  SUBCASE("coins") { type = Type::COIN; }
  SUBCASE("souls") { type = Type::SOUL; }
  SUBCASE("a shield") { type = Type::SHIELD; }
  SUBCASE("healing for all") { type = Type::REGEN_ALL; }
  SUBCASE("healing for the weakest") { type = Type::REGEN_SINGLE; }
  SUBCASE("a skill") { type = Type::SKILL; }
  // The comparison becomes a weight of 1 for the chosen type and 0 for the others, which leaves
  // the draw nothing else to land on.
  for (LuckyWheelReward& reward : rewards) reward.weight = reward.type == type;
  Spin();
  Tap("Claim");
  // doctest can't take apart an expression with && in it; the second pair of parentheses hands it
  // one finished bool.
  if (type == Type::COIN) CHECK((Within(2, [] { return Shows("PrizeAmount"); }) && Reads("PrizeAmount") == "120"));
  Tap("TakePrize");
  CHECK(real->goldCollected == (type == Type::COIN ? 120 : 0));
  CHECK(real->soulCollected == (type == Type::SOUL ? 9 : 0));
  CHECK(mythic.applied == (type == Type::SKILL));
  const bool healsAll = type == Type::REGEN_ALL || type == Type::SHIELD;
  CHECK((healthOf(0) > 100) == (healsAll || type == Type::REGEN_SINGLE));
  CHECK((healthOf(1) > 150) == healsAll);
}

TEST_CASE_FIXTURE(AtWheel, "a wheel without a card never stops at the skill") {
  PlayerPrefsData::SetHasLostLastChapter(true);
  RoguelikeRandomRule::Instance()->cardDb = NewAsset<CardDB>();
  // Were the skill still in the draw, it would win almost every time with 1000 against 1. With it
  // gone, souls are the only type with any weight, hence the 9 below.
  for (LuckyWheelReward& reward : rewards)
    reward.weight = reward.type == Type::SKILL ? 1000 : reward.type == Type::SOUL ? 1 : 0;
  Spin();
  Tap("Claim");
  Tap("TakePrize");
  CHECK(real->soulCollected == 9);
  CHECK(Within(2, [&] { return battle->hasGate; }));
}

TEST_CASE_FIXTURE(AtWheel, "the wheel rises beside the squad, wherever that stands, and opens at a touch") {
  Copy(GetAsset<Node>("pve/pieces/lucky_wheel"), Vec3(9, 0, 9), Quat(1, 0, 0, 0));
  Frame(2);
  LuckyWheelController& wheel = *LuckyWheelController::instance;
  CHECK(!wheel.node->IsActive());
  wheel.Show();
  Pass(1.5f);
  CHECK(wheel.node->IsActive());
  CHECK(!wheel.IsTouchable());
  const Vec3 way = wheel.node->Position() - battle->GetHeroesCenterPoint();
  // doctest takes the tolerance from 1 plus the larger value, so lengths between 3.8 and 6.5 pass.
  CHECK(glm::length(way) == doctest::Approx(5).epsilon(0.2));
  Steer(glm::normalize(Vec2(way.x, way.z)));
  CHECK(Within(3, [] { return Shows("LuckyWheelPopup"); }));
  CHECK(!wheel.node->IsActive());
}
