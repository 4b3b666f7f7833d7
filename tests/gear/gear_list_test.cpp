/*
 * Drives the gear list, a gear cell and the gear change question as a player would see them,
 * without a signed-in account. Bag builds the engine loop, the managers and the screen, loads the
 * gear tables, and keeps a local profile that the cases fill with Add. That profile reaches the
 * list through GearManager::Setup, which Open calls before it runs two frames, so gear has to be
 * added first. Shown then reads back the order of the cells.
 */
#include "engine/assets/text_asset.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "game/core/events/event_dispatcher.h"
#include "game/data/profile/user_profile.h"
#include "game/data/sprite_data_manager.h"
#include "game/gear/gear_manager.h"
#include "game/gear/views/gear_item_ui.h"
#include "game/gear/views/gear_list_scroll_view.h"
#include "game/gear/views/popup_gear_change.h"
#include "game/startup/data_loader.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

namespace {

constexpr int sword = 11, bow = 21, hood = 22;  // models

/// A list over the gear of somebody who is signed in nowhere.
struct Bag {
  TestLoop loop;
  Node* managers = Copy(GetAsset<Node>("core/managers"));
  Node* screen = Copy(GetAsset<Node>("ui/screen"));
  // Needs screen, its parent, so the member order here matters: members are built from top to
  // bottom.
  GearListScrollView& list = *Copy(GetAsset<Node>("gear/gear_list"), screen)->Get<GearListScrollView>();
  VnUserProfile profile;

  Bag() {
    DataLoader::HandleConfig("gears", GetAsset<TextAsset>("gears").text);
    list.Setup({.hideUpgradeTag = true});
  }
  void Add(int id, int model, GearMergeRarity rarity, int level) {
    PlayerGearViewModel& gear = profile.gears.emplace_back();
    gear.id = id, gear.gearId = model, gear.mergeRarity = rarity, gear.level = level;
  }
  void Open() {
    GearManager::Instance()->Setup(profile);
    loop.Frame(2);
  }
  std::string Shown() {
    std::string ids;
    // The ids run together without a gap, so they have to stay below 10 to be told apart.
    for (const auto& gear : list.GetAllGearItemUI()) ids += std::to_string(gear->uniqueID);
    return ids;
  }
  std::shared_ptr<GearData> Gear(int id) { return GearManager::Instance()->GetGearData(id); }
};

}  // namespace

TEST_CASE("a list of gear: the best first, by slot and rarity") {
  using enum GearMergeRarity;
  Bag bag;
  bag.Add(1, sword, Epic1, 3);
  bag.Add(2, bow, Epic1, 1);
  bag.Add(3, sword, Legendary, 1);
  bag.Add(4, bow, Epic1, 9);
  bag.Add(5, hood, Rare, 1);
  bag.Open();
  // Rarity comes first: 3 is Legendary, 5 is Rare. Among the Epic1 pieces the bows 4 and 2 precede
  // sword 1, although 1 has a higher level than 2.
  CHECK(bag.Shown() == "34215");
  bag.list.SortBy(TypeSortGear::Level);
  CHECK(bag.Shown() == "41325");
  bag.list.SortBy(TypeSortGear::Quality);

  bag.list.ShowToggleGear(4);
  bag.list.ShowToggleGear(5);
  bag.list.OnSlotFilter(GearType::Weapon);
  CHECK(bag.Shown() == "3421");
  bag.list.OnFilterRarity(GameRarity::Legendary);
  // The call takes Legendary out of view, so 3 goes; the same call again below brings it back.
  CHECK(bag.Shown() == "421");
  bag.list.OnFilterRarity(GameRarity::Legendary);
  bag.list.OnSlotFilter(GearType::All);
  CHECK(bag.list.FetchStatus(4) == GearItemUIStatus::Toggle);
  CHECK(bag.list.FetchStatus(5) == GearItemUIStatus::None);  // it was out of sight meanwhile

  bag.list.node->SetActive(false);
  bag.list.node->SetActive(true);
  CHECK(bag.Shown() == "34215");

  // The manager must hold the reduced gear before the event goes out, as the check follows without
  // a frame in between.
  std::erase_if(bag.profile.gears, [](const auto& gear) { return gear.id == 2; });
  GearManager::Instance()->Setup(bag.profile);
  EventDispatcher::PostEvent(EventID::ScrapGear);
  CHECK(bag.Shown() == "3415");  // for another finger of the same frame, too
}

TEST_CASE("a picture that lands late never shows on a cell that has gone on") {
  Bag bag;
  bag.Add(1, sword, GearMergeRarity::Common, 1);
  bag.Add(2, bow, GearMergeRarity::Common, 1);
  GearManager::Instance()->Setup(bag.profile);
  // With the bow's picture already there, the sword's may be the one that arrives last.
  const auto bowIcon = SpriteDataManager::Instance()->GetIconGear(bow);
  REQUIRE(bag.loop.Within(5, [&] { return bowIcon.IsDone(); }));

  GearItemUI& cell = *Copy(GetAsset<Node>("gear/gear_item_ui"), bag.screen)->Get<GearItemUI>();
  cell.LoadData(bag.Gear(1));
  cell.LoadData(bag.Gear(2));
  bag.loop.Pass(1);
  CHECK(cell.node->FindChild("Icon")->Get<ImageView>()->GetSprite()->key == "gear/hunters_bow");
}

TEST_CASE("a hero whom the tables don't know gives his gear away like others") {
  Bag bag;
  PopupGearChange& question = *Copy(GetAsset<Node>("gear/popup_gear_change"))->Get<PopupGearChange>();
  bool isTaken = false;
  question.Load("", 99, {&question, [&] { isTaken = true; }});
  bag.loop.Pass(0.5f);
  FindNode("Confirm")->Get<Button>()->Click();
  CHECK(isTaken);
}
