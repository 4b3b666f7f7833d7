/*
 * Checks how heroes gain levels by the clock while they occupy training slots, first through the
 * manager alone and then through the buttons of the training scene. TrainingGround supplies a
 * small table of durations and prices, and PassHours() moves the clock instead of waiting.
 * Progress follows from the start time kept in the profile, and levels reach a hero only when they
 * are claimed. Setup() reads the profile again, so calling it repeatedly stands for signing in
 * again.
 */
#include "engine/ui/label.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/time/world_time_api.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/economy/currency_manager.h"
#include "game/hero_management/training/hero_training_slot_item_ui.h"
#include "game/hero_management/training/slot_training_card.h"
#include "game/hero_management/training/training_hero_manager.h"
#include "game/hero_management/training/ui_training_hero_manager.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

constexpr int arthur = 1, ariel = 3, iceBear = 10;

HeroCollectionManager& Owned() { return *HeroCollectionManager::Instance(); }
TrainingHeroManager& Training() { return *TrainingHeroManager::Instance(); }
int LevelOf(int hero) { return Owned().GetHeroData(hero)->level; }
// Only the clock jumps and no frame runs, so a screen that is open doesn't learn of it from here.
void PassHours(double hours) {
  WorldTimeAPI::SetCurrentUtc(WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromHours(hours));
}

/// Arthur and Lunar are the team; two more heroes have time. An hour makes a level, and half an hour from 20 to 24.
struct TrainingGround : AtHome {
  TrainingGround() : AtHome(9) {
    for (int id : {2, ariel, iceBear}) Owned().AddHero({{ItemCategory::Character, id}});
    ExportGameTraningDto table;
    for (int level = 1; level < 120; ++level) table.levelings.push_back({level, level >= 20 && level < 25 ? 30 : 60});
    // The slots come in the wrong order on purpose of the lookup by id: slot 3 costs 300 gems and
    // slot 1 costs 100, while slot 2 has no row at all.
    for (int slot : {3, 1}) table.slots.push_back({slot, {ItemCategory::Currency, int(CurrencyType::Gem), 100 * slot}});
    Training().LoadConfig(table);
  }
  void Open() {
    AddressableSceneManager::LoadSceneAddictive("HeroTraining");
    Pass(0.5f);
  }
};

/// A button in a place of the training ground, which count from 1.
void TapIn(int place, std::string_view button) {
  // Places count from 1 and the array from 0; a place outside 1 to 3 would read past it.
  constexpr const char* names[] = {"FirstPlace", "SecondPlace", "ThirdPlace"};
  FindNode(names[place - 1])->FindChild(button)->Get<Button>()->Click();
}
bool IsShownIn(const char* place, std::string_view text) {
  const std::vector<Label*> labels = FindNode(place)->GetAllInChildren<Label>();
  return std::ranges::any_of(labels, [&](const Label* label) { return label->Text() == text; });
}

}  // namespace

TEST_CASE("a hero learns while time passes, as far as his limit breaks and his rarity let him") {
  DataFolder device;
  TrainingGround game;
  // With one limit break, 5 / 3 hours from level 20 are 100 minutes: three levels of 30 minutes,
  // and 10 of the next 30, which is 1/3. Without one the hero stops at 20, so 900 hours from 15
  // gain 5. An empty next means that no further level can be learnt, unlike 0, where one has just
  // begun. A start that lies ahead, as with -5 hours, counts as no time.
  struct {
    int level, limitBreaks;
    double hours;
    int gained;
    std::optional<float> next;
  } cases[] = {
      {1, 0, -5, 0, 0},     {1, 0, 0.5, 0, 0.5f}, {1, 0, 2.75, 2, 0.75f},        {15, 0, 900, 5, {}},
      {19, 0, 10, 1, {}},   {20, 0, 900, 0, {}},  {20, 1, 5 / 3.0, 3, 1 / 3.0f}, {20, 1, 900, 20, {}},
      {119, 5, 900, 1, {}}, {120, 5, 900, 0, {}},
  };
  // The same hero goes through the rows and can only rise, so neither levels nor limit breaks may
  // fall from one row to the next.
  for (const auto& one : cases) {
    CAPTURE(one.level);
    CAPTURE(one.hours);
    while (LevelOf(arthur) < one.level) Owned().LevelUpHero(arthur, nullptr, nullptr);
    while (int(Owned().GetHeroData(arthur)->limitBreak) < one.limitBreaks)
      Owned().LimitBreakHero(arthur, nullptr, nullptr);
    const DateTime start = WorldTimeAPI::GetCurrentUtcDateTime() - TimeSpan::FromHours(one.hours);
    const TrainingProgress progress = Training().GetProgress(start, arthur);
    CHECK(progress.LevelsGained() == one.gained);
    REQUIRE(progress.next.has_value() == one.next.has_value());
    if (one.next) CHECK(*progress.next == doctest::Approx(*one.next).epsilon(0.01));
  }
}

TEST_CASE("slots are kept in the profile, whatever order it had them in") {
  DataFolder device;
  TrainingGround game;
  // A reference to the profile's own list, so the checks below see what Setup() adds and sorts in
  // it.
  auto& kept = Qov::QovApp::Instance().profile->traningHeroes;
  kept = {{.slotId = 3, .heroId = ariel, .startedAt = WorldTimeAPI::GetCurrentUtcDateTime(), .unlocked = true}};
  Training().Setup();
  CHECK(Training().IsInTrainingHero(ariel));
  CHECK(!Training().IsSlotUnLocked(1));
  Training().RemoveHeroId(ariel);  // the first slot is locked
  CHECK(Training().IsInTrainingHero(ariel));

  Training().UnlockSlot(1);
  Training().UnlockSlot(2);
  Training().SetHeroToSlot(iceBear, 2);
  // Two full hours take both heroes from level 1 to 3; the remaining half hour isn't enough for
  // another.
  PassHours(2.5);
  // The second round looks again after another Setup(), which must neither add slots nor change
  // who is in them.
  for (int time : {1, 2}) {
    CAPTURE(time);
    REQUIRE(kept.size() == 3);
    for (int i = 0; i < 3; ++i) CHECK(kept[size_t(i)].slotId == i + 1);
    CHECK(!kept[0].heroId);
    CHECK(kept[1].heroId == iceBear);
    CHECK(Training().GetSlotData(3)->heroId == ariel);
    Training().Setup();
  }
  CHECK(Training().HasLevelCanClaim());
  Training().ClaimTrainingProgress();
  CHECK(LevelOf(ariel) == 3);
  CHECK(LevelOf(iceBear) == 3);
  CHECK(!Training().IsInTrainingProgress());
  CHECK(kept[2].unlocked);
}

TEST_CASE("whom a clock that ran ahead has sent to train begins anew once the time is right") {
  DataFolder device;
  TrainingGround game;
  const DateTime wrong = WorldTimeAPI::GetCurrentUtcDateTime() + TimeSpan::FromDays(30);
  Qov::QovApp::Instance().profile->traningHeroes = {
      {.slotId = 1, .heroId = ariel, .startedAt = wrong, .unlocked = true}};
  Training().Setup();
  CHECK(Training().GetTimeStartTraining() == wrong);  // no server has told yet whose clock it is that is wrong
  Destroy(WorldTimeAPI::Instance());
  game.Frame();
  // The first Setup() replaces the start in the future with the present, and the second must leave
  // that alone. Then 1.25 and 1.25 hours add up to 2.5 and give two levels. Beginning anew both
  // times would leave 1.25 hours and only level 2.
  for (int signIn = 0; signIn < 2; ++signIn) {
    Training().Setup();
    PassHours(1.25);
  }
  Training().ClaimTrainingProgress();
  CHECK(LevelOf(ariel) == 3);
}

TEST_CASE("a place is bought once, a hero trains in one of them, and his levels come after their show") {
  DataFolder device;
  TrainingGround game;
  game.Open();
  auto buy = [](int place) { TapIn(place, "Buy"); };
  buy(1);
  CHECK(NotificationController::instance->IsShowing());
  CHECK(!Training().IsSlotUnLocked(1));
  NotificationController::instance->Hide();
  game.Pass(0.5f);
  CurrencyManager::Instance()->AddCurrency(CurrencyType::Gem, 500, "", "");
  // Place 1 takes 100 gems and place 3 takes 300, so 100 of the 500 remain. Tapping place 1 again
  // and tapping place 2 cost nothing.
  for (int place : {1, 1, 2, 3}) buy(place);  // the second isn't for sale
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Gem) == 100);

  // Returns whether the choice was accepted, judged by the absence of a notification. It hides the
  // notification and waits, so that the next pick doesn't mistake an old one for its own.
  auto pick = [&](int place, int hero) {
    TapIn(place, "AddHero");
    game.Pass(0.1f);
    for (SlotTrainingCard* card : FindAll<SlotTrainingCard>())
      if (card->Id() == hero) card->node->Get<Button>()->Click();
    game.Pass(0.1f);
    const bool isRefused = NotificationController::instance->IsShowing();
    NotificationController::instance->Hide();
    game.Pass(0.5f);
    return !isRefused;
  };
  CHECK(!pick(1, arthur));  // he is in the team
  CHECK(pick(1, ariel));
  // Picking her for a second place moves her there, which empties the first.
  CHECK(pick(3, ariel));
  CHECK(FindNode("FirstPlace")->FindChild("AddHero")->IsActive());
  CHECK(!FindNode("FirstPlace")->FindChild("Hero")->IsActive());
  CHECK(pick(1, iceBear));
  Press("StartTraining");
  CHECK(Training().GetSlotData(1)->heroId == iceBear);
  CHECK(Training().GetSlotData(3)->heroId == ariel);

  PassHours(3);
  TellPause(false);  // the app was away meanwhile
  CHECK(IsShownIn("ThirdPlace", "level 4"));
  while (LevelOf(iceBear) < 20)
    Owned().LevelUpHero(iceBear, nullptr, nullptr);  // nothing for him: a limit break is due
  Press("FinishTraining");
  auto canClose = [] { return FindNode("Collect") && FindNode("Collect")->IsActive(); };
  // The button to collect appears somewhere between 1.3 and 1.9 seconds into the show. Until it is
  // pressed, the hero's real level stays at 1.
  game.Pass(1.3f);
  CHECK(!canClose());
  CHECK(LevelOf(ariel) == 1);
  game.Pass(0.6f);
  REQUIRE(canClose());
  // Four hours would make level 5, but the result was fixed at three hours when the training was
  // finished, so she gets level 4.
  PassHours(1);  // what was shown is what he gets
  Press("Collect");
  CHECK(LevelOf(ariel) == 4);
  CHECK(LevelOf(iceBear) == 20);
  CHECK(!Training().IsInTrainingProgress());
  CHECK(FindNode("ThirdPlace")->FindChild("AddHero")->IsActive());

  Press("StartTraining");  // the picks are still there
  CHECK(Training().GetSlotData(3)->heroId == ariel);
  CHECK(IsShownIn("ThirdPlace", "level 4"));
  // No time has passed since the start, so the training ends at once, without a show or anything
  // to collect.
  Press("FinishTraining");  // nobody has learnt anything
  CHECK(!Training().IsInTrainingProgress());
  CHECK(!canClose());
}
