/*
 * Covers the heroes' tab: building a team, the order and marks of the cards, the panel of a hero
 * who is not owned, and the team's power on the home screen. The fixture saves a team, then opens
 * the tab so that it reads this state. Tests tap cards and slots and compare what the slots show
 * with what the service has saved, because edits stay on the screen until they are confirmed.
 * Changes made behind the screen's back reach it through events or the wallet.
 */
#include "game/hero_management/hero_management_ui.h"

#include "engine/ui/label.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/notification_controller.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/profile/shop_records.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "game/hero_management/battle_slot_ui.h"
#include "game/hero_management/hero_card_ui.h"
#include "game/hero_management/hero_detail_card_ui.h"
#include "game/hero_management/selected_item_hero.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

using Team = std::vector<int>;

HeroManagementUI& Screen() { return *HeroManagementUI::instance; }
HeroCollectionManager& Heroes() { return *HeroCollectionManager::Instance(); }

/// Before the heroes' tab, with these heroes beside Arthur.
struct AmongHeroes : AtHome {
  explicit AmongHeroes(const Team& joining = {2, 3, 10}, int chapter = 9) : AtHome(chapter) {
    PlayerPrefsData::SetFtueStep("HeroManagement", 9);
    for (int id : joining) Heroes().AddHero({{ItemCategory::Character, id}});
    // An empty place is written as 0. The default heroes include 2, who stands in this team, so a
    // list of one's own needs him too.
    SetTeam({1, 2, 0});
    Open();
  }
  void Open() {
    // Going by way of another tab makes the heroes' tab open afresh and read what was saved
    // meanwhile.
    for (const char* tab : {"Battle", "Heroes"}) Press(tab);
    Pass(0.5f);
  }
  void SetTeam(const Team& ids) {
    std::vector<std::optional<int>> team;
    // The service knows an empty place as no value, which stands for the 0 of these tests; Kept
    // turns it back.
    for (int id : ids) team.push_back(id ? std::optional(id) : std::nullopt);
    ServiceContainer::instance->heroCollectionDataManagementService->SaveTeamData(team);
  }
  /// As the slots show it.
  Team Shown() const {
    Team ids;
    for (int i = 0; i < 3; ++i) ids.push_back(Screen().Slot(i)->HeroId());
    return ids;
  }
  Team Kept() const {
    Team ids;
    for (const auto& hero : ServiceContainer::instance->heroCollectionDataManagementService->GetTeamData())
      ids.push_back(hero ? hero->id : 0);
    return ids;
  }
};

std::vector<HeroDetailCardUI*> Cards() {
  std::vector<HeroDetailCardUI*> cards;
  // The order of the children is the order in which the cards lie, and the sorting test relies on
  // that.
  for (Node* card : FindNode("HeroCards")->Children()) cards.push_back(card->Get<HeroDetailCardUI>());
  return cards;
}
Team ShownCards() {
  Team ids;
  for (const HeroDetailCardUI* card : Cards()) ids.push_back(card->Id());
  return ids;
}
HeroDetailCardUI& CardOf(int id) {
  const std::vector<HeroDetailCardUI*> cards = Cards();
  // The id has to be among the cards, since the result is used without looking for the end.
  return **std::ranges::find(cards, id, &HeroDetailCardUI::Id);
}
void TapCard(int id) { CardOf(id).GetButton()->Click(); }
void TapSlot(int index) { Screen().Slot(index)->GetButton()->Click(); }

void Train(int heroId) {
  // Replaces the training places in the profile and lets the manager read them. Cards already on
  // screen learn of it only with a later event.
  Qov::QovApp::Instance().profile->traningHeroes = {{.slotId = 1, .heroId = heroId, .unlocked = true}};
  TrainingHeroManager::Instance()->Setup();
}

}  // namespace

TEST_CASE("a hero put into the team changes places with whoever stands there, and nothing is kept before it is saved") {
  DataFolder device;
  AmongHeroes game;
  // Starting from 1, 2, 0: hero 1 goes to the empty third place and leaves a gap, then changes
  // places with 2. Hero 3 fills the gap. Hero 10 comes from outside, so 2 has to leave. Putting 3
  // where he already stands changes nothing.
  struct {
    int hero, slot;
    Team team;
  } moves[] = {{1, 2, {0, 2, 1}}, {1, 1, {0, 1, 2}}, {3, 0, {3, 1, 2}}, {10, 2, {3, 1, 10}}, {3, 0, {3, 1, 10}}};
  for (const bool isSlotFirst : {false, true}) {
    CAPTURE(isSlotFirst);
    game.SetTeam({1, 2, 0});
    game.Open();
    Press("EditTeam");
    for (const auto& move : moves) {
      CAPTURE(move.hero);
      // Either may be chosen first, the place or the hero, and both ways must end in the same
      // team.
      if (isSlotFirst) TapSlot(move.slot);
      TapCard(move.hero);
      if (!isSlotFirst) TapSlot(move.slot);
      CHECK(game.Shown() == move.team);
      // Clears what is still chosen, so that the next move does not start with half a choice.
      Screen().StopSelecting();
    }
    // All five moves are on the screen by now, and none of them has been saved.
    CHECK(game.Kept() == Team{1, 2, 0});
    Press(isSlotFirst ? "SaveTeam" : "LeaveTeam");
    // The first round leaves without saving and gets the old team back, the second keeps the new
    // one.
    CHECK(game.Shown() == (isSlotFirst ? Team{3, 1, 10} : Team{1, 2, 0}));
    CHECK(game.Kept() == game.Shown());
  }
}

TEST_CASE("the last hero stays in the team, and who trains does not join it") {
  DataFolder device;
  AmongHeroes game;
  auto remove = [](int slot) { Screen().Slot(slot)->node->FindChild("Remove")->Get<Button>()->Click(); };
  // The team is not being edited here, so a removal is saved at once.
  remove(0);
  CHECK(game.Kept() == Team{0, 2, 0});
  // This would empty the team, so it is refused with a message, which has to be closed before
  // going on.
  remove(1);
  CHECK(game.Kept() == Team{0, 2, 0});
  CHECK(NotificationController::instance->IsShowing());
  Press("Yes");

  Train(3);
  EventDispatcher::PostEvent(EventID::TrainingChange);
  TapCard(3);  // a look at whoever trains
  Screen().HideHeroDetailUI();
  TapSlot(0);  // a slot can be chosen all the same
  // With a place chosen, a tap on the card would normally put the hero there. He is in training,
  // so the team stays as it is.
  TapCard(3);
  CHECK(game.Shown() == Team{0, 2, 0});
  TapSlot(0);
  TapCard(10);
  CHECK(game.Shown() == Team{10, 2, 0});
}

TEST_CASE("the third slot opens with its chapter") {
  DataFolder device;
  for (const int chapter : {7, 8}) {
    CAPTURE(chapter);
    AmongHeroes game({2, 3}, chapter);
    Press("EditTeam");
    TapCard(3);
    TapSlot(2);
    // The place is closed at 7 and open at 8, one below the number in the words. In the closed
    // case the tap leaves the team unchanged.
    CHECK(game.Shown() == (chapter == 8 ? Team{1, 2, 3} : Team{1, 2, 0}));
    const Node& lock = *Screen().Slot(2)->node->FindChild("Body/Empty/Lock");
    CHECK(lock.ActiveSelf() == (chapter == 7));
    CHECK(lock.FindChild("Words")->Get<Label>()->Text() == "Unlock at Chapter 9");
  }
}

TEST_CASE("cards lie in the order of who is owned, how rare and how far; the way from hero to hero follows them") {
  DataFolder device;
  std::vector<GameCharacterConfig>& characters = CacheGameConfigs::Get().characters;
  AmongHeroes game({2, 3, 10}, 2);
  GameCharacterConfig rumour = *CacheGameConfigs::Get().FindCharacter(3);
  rumour.id = 99;
  rumour.fake = true;
  // The new entry comes after the fixture has opened the tab, which is why the tab is opened once
  // more below.
  characters.push_back(rumour);
  for (int i = 0; i < 4; ++i) Heroes().LevelUpHero(2, {}, {});
  game.Open();
  auto keyOf = [](int id) {
    const auto hero = Heroes().GetHeroData(id);
    // Compared from the greatest down: owned before not owned, then rarity, then level, and the
    // lower id first among equals. The invented hero gets 99 where others have more than 10000, so
    // he lies behind real ones of his rarity.
    return std::tuple(Heroes().IsUnlockedHero(id), hero->rarity, id == 99 ? id : 10000 + hero->level, -id);
  };
  Team order = ShownCards();
  CHECK(order.size() == 8);
  CHECK(std::ranges::is_sorted(order, std::greater(), keyOf));
  CHECK(FindNode("HeroCount")->Get<Label>()->Text() == "4/8");
  CHECK(std::ranges::find(order, 2) < std::ranges::find(order, 1));
  // The way covers the four owned heroes alone and closes in a ring: after order[3] comes order[0]
  // again.
  for (int i = 0; i < 4; ++i) {
    CHECK(Screen().GetNextHeroId(order[size_t(i)]) == order[size_t((i + 1) % 4)]);
    CHECK(Screen().GetPrevHeroId(order[size_t((i + 1) % 4)]) == order[size_t(i)]);
  }
  for (int i = 0; i < 9; ++i) Heroes().LevelUpHero(1, {}, {});
  // The event alone has to sort the cards again; the tab is not reopened.
  EventDispatcher::PostEvent(EventID::LevelUpHero);
  order = ShownCards();
  CHECK(std::ranges::find(order, 1) < std::ranges::find(order, 2));
  TapCard(99);  // nobody yet
  CHECK(Screen().ManagementCanvasObj()->IsActive());
}

TEST_CASE("a card shows what can be paid now, and follows the wallet") {
  DataFolder device;
  AmongHeroes game;
  CurrencyManager& wallet = *CurrencyManager::Instance();
  auto hold = [&](CurrencyType type, int amount) {
    // Adds the difference, which may be negative, so the wallet ends at exactly this amount.
    wallet.AddCurrency(type, amount - wallet.GetCurrencyAmount(type), "", "");
  };
  const auto& level = CacheGameConfigs::Get().GetUpgradeLevelConfig(21);
  const auto& limitBreak = CacheGameConfigs::Get().GetHeroUpgradeLimitBreakConfig(GameLimitBreak::LB1);
  // Nineteen levels bring Arthur to 20, where only a limit break leads on.
  for (int i = 0; i < 19; ++i) Heroes().LevelUpHero(1, {}, {});
  const int plenty = 100000;
  struct {
    int coins, souls, shards;
    // The first purse can pay for the break, and each of the others lacks a single unit of one
    // currency.
    bool canBreak;
  } purses[] = {{plenty, plenty, limitBreak.heroShard, true},
                {plenty, plenty, limitBreak.heroShard - 1, false},
                {limitBreak.gold - 1, plenty, limitBreak.heroShard, false},
                {plenty, limitBreak.soul - 1, limitBreak.heroShard, false}};
  for (const auto& purse : purses) {
    hold(CurrencyType::Coin, purse.coins);
    hold(CurrencyType::Soul, purse.souls);
    hold(CurrencyType::ShardArthur, purse.shards);
    const HeroCardUI &card = *CardOf(1).Card(), &slot = *Screen().Slot(0)->Card();
    // The card in the list and the one in the team's slot show the same hero and must agree after
    // each change of the wallet.
    for (const HeroCardUI* shown : {&card, &slot}) {
      CHECK(shown->CheckEvolveAvailable() == purse.canBreak);
      CHECK(!shown->CheckLevelUpAvailable());  // not past the limit
    }
    // The purse that is one coin short of the break still pays for a level of hero 2.
    CHECK(CardOf(2).Card()->CheckLevelUpAvailable() == (purse.souls >= 20));
    CHECK(!CardOf(11).Card()->CheckLevelUpAvailable());  // not owned
  }
  CHECK(level.gold > 0);
  Train(2);
  // Nobody announced the training, so it is the change of the wallet that makes the card look
  // again. He could pay, but a hero in training is not offered a level.
  wallet.AddCurrency(CurrencyType::Soul, plenty, "", "");
  CHECK(!CardOf(2).Card()->CheckLevelUpAvailable());
}

TEST_CASE("the panel of a chosen hero stays over its card, and one that is closing takes no other away") {
  DataFolder device;
  AmongHeroes game;
  TapCard(11);
  game.Pass(0.4f);
  auto* panel = FindNode("SelectedHero")->Get<SelectedItemHero>();
  CHECK(panel->node->IsActive());
  CHECK(panel->Id() == 11);
  CHECK(panel->node->Position() == CardOf(11).node->Position());
  // Closing takes a while, and the next card is tapped before it is over. The end of the old
  // closing must not hide the panel that now belongs to 12.
  panel->node->FindChild("Body/Close")->Get<Button>()->Click();
  TapCard(12);
  game.Pass(0.5f);
  CHECK(panel->node->IsActive());
  CHECK(panel->Id() == 12);
  // Arthur is owned, so his tap leads to the details, and both the panel and the tab give way to
  // them.
  TapCard(1);
  CHECK(!panel->node->IsActive());
  CHECK(!Screen().ManagementCanvasObj()->IsActive());
  Screen().HideHeroDetailUI();
  TapCard(12);
  Press("EditTeam");
  game.Pass(0.5f);
  CHECK(!panel->node->IsActive());
}

TEST_CASE("the home screen tells the power of the team that is kept") {
  DataFolder device;
  AmongHeroes game;
  const Label* told = FindNode("TeamPower")->Get<Label>();
  auto kept = [] {
    return std::to_string(ServiceContainer::instance->heroCollectionDataManagementService->GetTeamPower());
  };
  Press("EditTeam");
  TapCard(10);
  TapSlot(2);
  // The label follows the team being edited, which has hero 10 in it and is not saved.
  CHECK(told->Text() != kept());
  // Closing the tab without saving must bring back the power of the saved team.
  Screen().node->SetActive(false);
  CHECK(told->Text() == kept());

  game.Enter();  // its tab stays closed
  // Written straight into the data, so nothing is announced until the event below makes the label
  // count again.
  Heroes().GetHeroData(1)->level += 5;
  EventDispatcher::PostEvent(EventID::ChangeGear);
  game.Pass(0.1f);
  // The label is looked up again, since the home screen has been entered anew.
  CHECK(FindNode("TeamPower")->Get<Label>()->Text() == kept());
}

TEST_CASE("what came with a bought hero is paid once and shown") {
  DataFolder device;
  AmongHeroes game({2});
  TapCard(3);
  ShopPackData pack{.name = "Ariel"};
  // The pack holds the hero himself and 50 gems. A reward handed out both here and by the panel's
  // callback would add 100.
  pack.claimedReward = {{ItemCategory::Character, 3, 1}, {ItemCategory::Currency, int(CurrencyType::Gem), 50}};
  const int gems = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Gem);
  auto* panel = FindNode("SelectedHero")->Get<SelectedItemHero>();
  Screen().OnBoughtSuccess(pack, {panel, &SelectedItemHero::OnBuyFinish});
  CHECK(Heroes().IsUnlockedHero(3));
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Gem) == gems + 50);
  game.Pass(3);
  // Arthur, 2 and the new hero make three.
  CHECK(FindNode("HeroCount")->Get<Label>()->Text() == "3/7");
}
