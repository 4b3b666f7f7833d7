/*
 * Plays the card offer through the game's own popup, mostly with pressed fingers, and judges it by
 * the cards taken, the time scale, the logged events and how often the closing callback ran. A
 * case fills the deck first, then shows the offer, waits until cards can be picked, taps, and lets
 * time pass. Picks, levels and closings add up within a case, so later checks compare with
 * remembered or summed values. An offer counts as ended when the popup is hidden, nothing holds
 * the game and time runs at full speed again.
 */
#include "engine/files/preferences.h"
#include "engine/services/analytics.h"
#include "engine/time/clock.h"
#include "engine/ui/controls/control.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/battle/battle_event_logging.h"
#include "game/core/time/game_helper.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/roguelike/views/slot_skill_battle.h"
#include "tests/battle/offer/test_offer.h"
#include "tests/core/ads/ready_video.h"

using namespace Varnholt;

namespace {

struct Offering : TestOffer {
  int closings = 0;

  Offering() {
    managers->Add<CoreData>();
    AddVideos(*managers);
    // Added where the battle has none yet, so that the node does not get a second one.
    if (!battle->battleEventLogging) battle->battleEventLogging = battle->node->Add<BattleEventLogging>();
    // At step 0 the offer would hold no videos, as the case of the first battle shows, so the
    // others start well past it.
    PlayerPrefsData::SetFtueStep("Battle", 100);
    Pass(3);  // a video is ready
  }

  // The callback counts closings. Cases that want an offer left out of the count call popup->Show
  // with nullptr instead.
  void Show(int picks = 1) {
    popup->Show(picks, {managers, [this] { ++closings; }});
  }
  // The limit makes a stuck offer end the case here, instead of letting later taps run on a popup
  // that is not ready.
  void AwaitCards() {
    REQUIRE(Within(3, [&] { return popup->IsWaitingForPick(); }));
    Frame();
  }
  bool Sees(std::string_view name) const { return Seen(*popup->node, name); }
  std::string Reads(std::string_view name) const { return TextOn(*popup->node, name); }
  // Presses the middle of the node, so whatever lies on top there gets the finger. Press and lift
  // fall in separate frames, so that the input sees two distinct states. A hidden node ends the
  // case before it could be dereferenced.
  void Tap(std::string_view name) {
    REQUIRE(Sees(name));
    Fingers::Press(0, Vec2(AreaOf(*Seen(*popup->node, name)).WorldPoint(Vec2(0.5f))));
    Frame();
    Fingers::Lift(0);
    Frame();
  }
  /// As a second finger would, whatever lies over it by now.
  void Click(std::string_view name) {
    REQUIRE(Sees(name));
    Seen(*popup->node, name)->Get<Button>()->Click();
  }
  // Takes the first card of an open offer and leaves 0.7 seconds for the popup to act on it, so
  // checks that follow see the result of the pick.
  void Pick() {
    AwaitCards();
    Tap("Card1");
    Pass(0.7f);
  }
  int Taken() const { return int(rule.UnlockedCards().size()); }
  // The first two conditions must hold at the call, for && stops at the first that fails. Just the
  // return of the time scale is waited for, as it eases back after the popup has closed.
  bool IsOver() {
    return !popup->node->IsActive() && !GameHelper::IsHeld() && Within(1, [] { return Time::Scale() == 1; });
  }
  static int Reported(const std::string& event) {
    return int(std::ranges::count(Analytics::Get().Events(), event, &Analytics::Entry::event));
  }
};

}  // namespace

TEST_CASE_FIXTURE(Offering, "an offer stops the time, gives one card however often it is tapped, and eases back") {
  MakeDeck(5);
  Show();
  CHECK(Time::Scale() == 0);
  CHECK(Sees("LevelUpBanner"));
  CHECK(!Sees("Card1"));
  AwaitCards();
  CHECK(Sees("TitleNormal"));
  CHECK(!Sees("Picks"));
  CHECK(!Sees("Reroll"));  // not before level 2
  CHECK(!Sees("LearnedSkills"));

  // Fetched before the tap, since Seen returns null once the card is hidden. The cast holds
  // because MakeDeck puts nothing but CountedCard into the deck.
  const auto& card = static_cast<CountedCard&>(*Seen(*popup->node, "Card2")->Get<BattleCardUI>()->CardData());
  Tap("Card2");
  // The choice is already made, so a second click on the same card, another card and the video
  // button must change nothing, and no video may start.
  for (const char* late : {"Card2", "Card1", "TakeAll"}) Click(late);
  CHECK(Reported("videoads_show") == 0);
  CHECK(Time::Scale() == 0);
  REQUIRE(Within(1, [&] { return closings == 1; }));
  // At the closing the time has hardly begun to run; IsOver then waits for it to reach 1.
  CHECK(Time::Scale() < 0.2f);
  CHECK(IsOver());
  CHECK(Taken() == 1);
  CHECK(card.applied == 1);  // the two others can't take it
  CHECK(card.extras == 1);
  CHECK(Reported("level_up") == 1);
}

TEST_CASE_FIXTURE(Offering, "several picks fill numbered slots, and each further one is a level") {
  // The 5 + 15 picks and the bonus one use up 21 cards, so 22 keep every offer supplied.
  MakeDeck(22);
  for (auto [picks, title] : {std::pair(5, "TitleMultiSkill"), std::pair(15, "TitleBoss")}) {
    // Levels and cards carry over from the first showing to the second, so the checks below work
    // with differences.
    const int level = levels.Level(), taken = Taken();
    Show(picks);
    for (int made = 0; made < picks; ++made) {
      AwaitCards();
      CHECK(Sees(title));
      CHECK(!Sees("TakeAll"));
      CHECK(Reads("PickCount") == Format("Chosen abilities ({0}/{1})", {made, picks}));
      CHECK(Reads("Number") == std::to_string(made + 1));  // the first that is still empty
      CHECK(int(popup->node->GetAllInChildren<SlotSKillBattle>().size()) == picks);
      CHECK(Time::Scale() == 0);
      Pick();
    }
    CHECK(IsOver());
    CHECK(Taken() == taken + picks);
    // The first pick belongs to the level already reached: 5 picks raise it by 4, and 15 by 14.
    CHECK(levels.Level() == level + picks - 1);
  }
  // One closing after the first showing, then two callbacks at the second, make 3.
  CHECK(closings == 3);  // the first showing's callback ran again

  popup->ShowBonus();  // knows nothing of the slots before it
  CHECK(Sees("BonusBanner"));
  Pick();
  CHECK(IsOver());
}

TEST_CASE_FIXTURE(Offering, "fifteen picks keep clear of the notches of a short screen") {
  MakeDeck(3);
  Show(15);
  AwaitCards();
  Rectangle& room = AreaOf(*Seen(*popup->node, "Offer"));
  // Narrows the room while the offer is open, so the layout has to follow a change and not just
  // start out right.
  room.SetMargin({0, 130, 0, 100});
  Pass(0.5f);
  // WorldPoint(1) is the upper corner and WorldPoint(0) the lower one; the title must stay below
  // the room's top and the videos above its bottom, with one unit of tolerance for rounding.
  CHECK(AreaOf(*Seen(*popup->node, "Title")).WorldPoint(Vec2(1)).y <= room.WorldPoint(Vec2(1)).y + 1);
  CHECK(AreaOf(*Seen(*popup->node, "Videos")).WorldPoint(Vec2(0)).y >= room.WorldPoint(Vec2(0)).y - 1);
}

TEST_CASE_FIXTURE(Offering, "a tower counts its picks in the title") {
  MakeDeck(6);
  battle->battleMode = BattleMode::Tower;
  Show(4);
  Pick();
  Pick();
  // This title names the pick that is now due: after two of four it says 3, where PickCount would
  // still say 2.
  CHECK(Reads("OfferTitle") == "Select battle abilities (3/4)");
}

TEST_CASE_FIXTURE(Offering, "what is asked for while an offer is open comes after it, as it was asked for") {
  MakeDeck(6);
  deck[0]->cardRarity = CardRarity::Mythic;
  deck[0]->conditionCard = NewAsset<CountedCard>();  // comes only in a mythic offer
  Show(2);
  AwaitCards();
  // Set while the first offer still has picks to make. Its second pick must go on dealing ordinary
  // cards, which the third card proves; the flag belongs to the offer asked for next.
  popup->isOnlyMythicCard = true;
  popup->Show(1, nullptr);
  Pick();
  CHECK(Sees("Card3"));
  Pick();
  CHECK(closings == 1);
  // The first offer has called back, yet time stays stopped because the waiting one follows
  // directly.
  CHECK(Time::Scale() == 0);
  AwaitCards();
  // A mythic offer finds just deck[0], so there is no second card.
  CHECK(!Sees("Card2"));
  Pick();
  CHECK(deck[0]->applied == 1);
  CHECK(IsOver());
}

TEST_CASE_FIXTURE(Offering, "a reroll costs a video, comes once an offer, and runs out") {
  MakeDeck(12);
  // Raises the level far enough for the reroll button to appear.
  levels.IncreaseLevel(), levels.IncreaseLevel();
  // Two rerolls are there at the start: the first offer shows 2 and leaves 1, the second shows 1
  // and leaves 0.
  for (int left : {2, 1}) {
    Show();
    AwaitCards();
    CHECK(Reads("RerollsLeft") == Format("Refreshes left: {0}", {left}));
    const int taken = Taken();
    Tap("Reroll");
    // While the video runs, neither a card nor another video button may react.
    for (const char* meanwhile : {"Card1", "Reroll", "TakeAll"}) Click(meanwhile);
    CHECK(Taken() == taken);
    AwaitCards();
    CHECK(!Sees("Reroll"));
    CHECK(PlayerPrefsData::GetRerollCount() == left - 1);
    Pick();
    Pass(2);
  }
  CHECK(Reported("videoads_show") == 2);
  // The battle counts rerolls used, while the saved count is of those left, so this rises to 2 as
  // the other falls to 0.
  CHECK(battle->rerollCount == 2);
  Show();
  AwaitCards();
  CHECK(!Sees("Reroll"));
}

TEST_CASE_FIXTURE(Offering, "the first battle offers no videos, and a remote value takes the reroll away") {
  MakeDeck(4);
  // With the level high enough, a missing reroll button can be blamed on the subcase alone.
  levels.IncreaseLevel(), levels.IncreaseLevel();
  bool isFirstBattle = false;
  SUBCASE("first battle") { isFirstBattle = true, PlayerPrefsData::SetFtueStep("Battle", 0); }
  SUBCASE("remote value") { managers->Add<Qov::RemoteConfigSDK>()->remoteConfigData.enable_refresh_card = false; }
  Show();
  AwaitCards();
  CHECK(!Sees("Reroll"));
  // The remote value takes away just the reroll, while the first battle takes away both videos.
  CHECK(Sees("TakeAll") == !isFirstBattle);
}

TEST_CASE_FIXTURE(Offering, "take all gives every card of the offer, once in a battle, and spares the next offer") {
  MakeDeck(8);
  Show();
  AwaitCards();
  // Asked for while the first offer is open. Its two picks must still be the player's own, which
  // is why 3 cards become 5 further down.
  popup->Show(2, nullptr);
  Tap("TakeAll");
  REQUIRE(Within(3, [&] { return closings > 0; }));
  CHECK(Taken() == 3);
  // The callback runs once for each of the three cards, just as level_up is logged three times,
  // and by the time the wait ends all of them have come.
  CHECK(closings == 3);
  CHECK(Reported("level_up") == 3);
  Pick();
  Pick();
  CHECK(Taken() == 5);
  CHECK(IsOver());
  Show();
  AwaitCards();
  CHECK(!Sees("TakeAll"));
}

TEST_CASE_FIXTURE(Offering, "take all gives a card once, also when a mythic one before it has brought it along") {
  MakeDeck(3);
  // Applying deck[0] applies these two as well. Taking all then reaches them in their own right
  // and must not apply them a second time.
  deck[0]->listPreviousCard = {deck[1], deck[2]};
  deck[0]->randomWeight = 1'000'000;  // it is dealt first
  Show();
  AwaitCards();
  Tap("TakeAll");
  REQUIRE(Within(3, [&] { return closings > 0; }));
  for (const Ref<CountedCard>& card : deck) CHECK(card->applied == 1);
  CHECK(rule.UnlockedCards().size() == 3);
}

TEST_CASE_FIXTURE(Offering, "a video that fails or answers late leaves the pick to the player") {
  MakeDeck(8);
  Show();
  AwaitCards();
  SUBCASE("the player skips it") {
    // A skipped video gives no reward: the cards can be picked again and the button remains for
    // another try.
    AdMediation::Get().playerSkips = true;
    Tap("TakeAll");
    AwaitCards();
    CHECK(Taken() == 0);
    CHECK(Sees("TakeAll"));
  }
  SUBCASE("its answer comes at the next offer") {
    // The video outlasts the popup's patience. After 14 seconds the cards are still blocked, Pick
    // finds them free within 3 more, and the answer near second 20 meets the next offer, where it
    // must neither take cards nor use up the button.
    AdMediation::Get().secondsOfVideo = 20;
    Tap("TakeAll");
    Pass(14);
    CHECK(!popup->IsWaitingForPick());
    Pick();
    Show();
    REQUIRE(Within(10, [] { return Reported("videoads_finish") == 1; }));
    CHECK(Taken() == 1);
    CHECK(Sees("TakeAll"));
  }
  SUBCASE("the scene has gone meanwhile") {
    Tap("TakeAll");
    // The video's answer arrives when the popup no longer exists. The event is still logged, no
    // card is given, and the time the offer had stopped runs again.
    Destroy(popup->node);
    REQUIRE(Within(3, [] { return Reported("videoads_finish") == 1; }));
    CHECK(Taken() == 0);
    CHECK(Time::Scale() == 1);
  }
}

TEST_CASE_FIXTURE(Offering, "whatever goes wrong around an offer, it ends and the time runs") {
  SUBCASE("no card is left") {
    Show(3);
    // Picks without a card still count as levels, so three of them raise it by two.
    CHECK(levels.Level() == 2);
  }
  SUBCASE("the cards run out on the way") {
    MakeDeck(1);
    Show(3);
    Pick();
  }
  SUBCASE("a battle for cheats") {
    MakeDeck(3);
    battle->battleMode = BattleMode::CHEAT;
    Show();
  }
  SUBCASE("the battle ends while it is open") {
    MakeDeck(3);
    Show(2);
    AwaitCards();
    // An end of the battle closes the offer with both picks unmade.
    battle->battleState = BattleState::END;
    Frame();
    CHECK(Taken() == 0);
  }
  SUBCASE("the effect of a card fails") {
    MakeDeck(1);
    deck[0]->fails = true;
    // Announced before the offer opens, as the error comes during the pick.
    ExpectError("no mage");
    Show();
    Pick();
    // The card throws before it counts itself as applied, but it is still unlocked.
    CHECK(Taken() == 1);
  }
  SUBCASE("the draw fails") {
    MakeDeck(3);
    deck[0]->failsTheDraw = true;
    ExpectError("no class");
    Show();
  }
  SUBCASE("one who waits for the closing fails") {
    MakeDeck(3);
    popup->Show(1, {managers, [] { throw std::runtime_error("no stage"); }});
    Show();
    // The failing callback stays registered and runs at the second closing too, so its error is
    // expected twice. The second offer's own callback must get its turn all the same.
    ExpectError("no stage");
    Pick();
    ExpectError("no stage");
    Pick();
  }
  SUBCASE("it is switched off during a pick, and shown again") {
    MakeDeck(4);
    popup->Show(2, nullptr);
    AwaitCards();
    Tap("Card1");
    // Cuts the offer off between the tap and its effect; the time must recover without the usual
    // closing, and the next offer must work.
    popup->node->SetActive(false);
    CHECK(IsOver());
    Show();
    Pick();
  }
  // Shared by the subcases: however the offer ended, the counted callback ran exactly once.
  CHECK(closings == 1);
  CHECK(IsOver());
}

TEST_CASE_FIXTURE(Offering, "the tip about ultimates comes with the first that is picked") {
  MakeDeck(2);
  deck[1]->subCardType = SubCardType::Ultimate;
  // The ultimate needs deck[0] first, so the first offer can deal just that card and leaves the
  // value at 0; the second deals the ultimate and sets it to 1.
  deck[1]->conditionCard = deck[0];
  for (int expected : {0, 1}) {
    Show();
    Pick();
    CHECK(Preferences::GetInt("fistPickUltimate") == expected);
    CHECK(IsOver());
    while (levels.Level() < 6) levels.IncreaseLevel();
  }
}
