/*
 * Opens the building screens on a test island and compares the text they show with the building
 * tables, then buys and upgrades through them. The helpers flatten a screen into one string, so
 * that a single comparison covers wording, order and blanks. The purchase test runs on a bare test
 * backend instead, where it decides itself what the server answers and when. Coins are read before
 * and after each step to see exactly when they are taken.
 */
#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/qov_app.h"
#include "game/buildings/base_building.h"
#include "game/buildings/screens/building_card_ui.h"
#include "game/buildings/screens/building_detail_entry_ui.h"
#include "game/buildings/screens/building_details_ui.h"
#include "game/buildings/screens/building_info_ui.h"
#include "game/buildings/screens/popup_list_buildings.h"
#include "game/core/popups/notification_controller.h"
#include "game/data/profile/map_data_management_service.h"
#include "game/data/service_container.h"
#include "game/data/tables/cache_game_configs.h"
#include "game/economy/currency_manager.h"
#include "tests/backend/test_backend.h"
#include "tests/map/island_scene.h"

using namespace Varnholt;

namespace {

const BuildingDataEntry& Kind(int id) { return *ServiceContainer::instance->GetEntryById(id); }
int Coins() { return CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin); }
void Earn(CurrencyType type, int amount) { CurrencyManager::Instance()->AddCurrency(type, amount, "", ""); }

// Each text is followed by a bar, so an empty label still shows, as two bars in a row.
std::string TextsOf(const Node& node) {
  std::string texts;
  for (Label* text : node.GetAllInChildren<Label>()) texts += text->Text() + '|';
  return texts;
}

std::string Details(int id) {
  auto* details = Find<BuildingDetailsUI>(true);
  details->ShowBuildingDetails(Kind(id));
  std::string rows;
  // Rows that are no longer alive are skipped, so one call's rows don't mix with those of another.
  for (auto* row : details->node->GetAllInChildren<BuildingDetailEntryUI>())
    if (row->IsAlive()) rows += TextsOf(*row->node);
  return rows;
}

std::string CardOf(const std::string& name) {
  // Showing the list anew makes the cards reflect what the test has just changed. A name without a
  // card gives an empty string, which fails the comparison.
  Find<PopupListBuildings>(true)->Show();
  for (auto* card : FindAll<BuildingCardUI>())
    if (const std::string texts = TextsOf(*card->node); texts.starts_with(name)) return texts;
  return "";
}

}  // namespace

TEST_CASE_FIXTURE(IslandScene, "before the payment a card tells where a kind may stand, and when it can't yet") {
  // The blank between the bars is where the Griffin House, which does not fit yet, tells the level
  // it needs.
  CHECK(CardOf("Archer Tower") == "Archer Tower|Never sleeps and seldom misses.|4|Anywhere||Built: 2/6|400|");
  CHECK(CardOf("Griffin House") ==
        "Griffin House|Feathers on the roof are a bad sign.|14|Outskirts, Frontier|Fits from castle level 3|Built: "
        "0/1|47k|");
  // Shrinks both parts in which the mortar may stand, so that the card has to speak of room and
  // not of the castle's level.
  Part(ModuleType::Castle).SetCapacity(11);
  Part(ModuleType::Outskirt).SetCapacity(7);
  CHECK(CardOf("Heavy Mortar") ==
        "Heavy Mortar|Slow to aim, hard to forget.|6|Castle, Outskirts|No room for it now|Built: 0/3|1.2k|");
}

TEST_CASE_FIXTURE(IslandScene, "the details of a building show what it does at the castle's level") {
  Qov::QovApp::Instance().profile->castleLevel = 5;
  // The configs are indexed from zero: level 5 is at [4]. Expected texts are built from them, so a
  // change of balance doesn't break the test.
  const BuildingConfig &tower = Kind(2).levelConfigs[4], &mine = Kind(5).levelConfigs[4],
                       &barracks = Kind(6).levelConfigs[4];
  CHECK(Details(2) == Format("Space Point|4|HP|{0}|Damage|{1}|Range|5|Damage type|Single|",
                             {std::to_string(tower.health), std::to_string(int(tower.attackDamage))}));
  CHECK(Details(4).ends_with("Damage type|AOE|"));
  CHECK(Details(17).starts_with("Space Point|1|Damage|"));
  CHECK(Details(18) == "Space Point|4|");  // only its worm bites
  CHECK(Details(5).ends_with("Resource type|Coins|Max capacity|" + std::to_string(mine.unitSpawnMaxNo) + "|"));
  CHECK(Details(6).ends_with(
      Format("Spawn rate|Units: {0} / {1}s|", {barracks.unitSpawnNo, barracks.unitSpawnInterval})));
  CHECK(Details(9).find("Spawn rate") == std::string::npos);  // its units stand on it
  // Opens the barracks again, as the line before left another building's details on show.
  Details(6);
  auto* units = Find<UnitEntryUI>();
  CHECK(units->node->FindChild("Second")->FindChild("Unit")->IsActive());
  CHECK(units->node->FindChild("Third")->FindChild("Lock")->IsActive());
}

TEST_CASE_FIXTURE(Qov::TestBackend, "a building is paid once the backend has one, whatever became of its card") {
  auto* services = NewNode("services")->Add<ServiceContainer>();
  services->buildingDataManager = NewAsset<BuildingDataManager>();
  services->buildingDataManager->entries = {{.id = 2, .maxNum = 6, .buyCost = 400}};
  NewNode("wallet")->Add<CurrencyManager>();
  Copy(GetAsset<Node>("core/message_box"));
  bool isMade = false;
  // Reads `isMade` by reference, so the same answer turns from an error into a new building once
  // the flag is set.
  answer = [&](const Qov::Sent&) {
    return Qov::Reply{isMade ? R"({"Data": [{"Id": 9, "BuildingId": 2}]})" : R"({"Data": null, "Error": {"Code": 1}})"};
  };
  // Exactly one price: coins taken too early, or for a refused building, would show at once.
  Earn(CurrencyType::Coin, 400);
  for (bool isCardGone : {false, true}) {
    auto* card = Copy(GetAsset<Node>("buildings/ui/building_card"))->Get<BuildingCardUI>();
    card->Init(Kind(2), 0, 0, "", nullptr, nullptr);
    Frame();
    auto* buy = card->node->FindChild("Buy")->Get<Button>();
    buy->Click();
    CHECK(Coins() == 400);
    // Locked while the request is under way, so a second click can't order twice.
    CHECK_FALSE(buy->IsInteractable());
    // The reply then comes for a card that no longer exists; it must still be handled, and the
    // player still told.
    if (isCardGone) Destroy(card->node);
    FinishRequests();
    CHECK(Coins() == 400);
    CHECK(NotificationController::instance->IsShowing());
    if (!isCardGone) CHECK(buy->IsInteractable());
  }
  isMade = true;
  services->mapService = std::make_shared<MapDataManagementService>();
  auto* card = Copy(GetAsset<Node>("buildings/ui/building_card"))->Get<BuildingCardUI>();
  card->Init(Kind(2), 0, 0, "", [] {}, nullptr);
  Frame();
  // The same click as before, but this time the server returns a building, and the 400 coins go.
  card->node->FindChild("Buy")->Get<Button>()->Click();
  FinishRequests();
  CHECK(Coins() == 0);
}

TEST_CASE_FIXTURE(IslandScene,
                  "the castle rises for exactly its price, with all that stands around it, up to level 50") {
  Qov::QovApp::Instance().profile->castleLevel = 49;
  auto* panel = Find<BuildingInfoUI>(true);
  const auto& price = CacheGameConfigs::Get().GetBuildingUpgradeLevelConfig(50);
  // One coin short, with all the wood: the upgrade must be refused as a whole.
  Earn(CurrencyType::Coin, price.gold - 1);
  Earn(CurrencyType::Wood, price.wood);
  panel->InitPanel(true, Kind(1), true);
  panel->UpgradeCastle();
  CHECK(Qov::QovApp::Instance().profile->castleLevel == 49);
  CHECK(NotificationController::instance->IsShowing());

  Earn(CurrencyType::Coin, 1);
  // Taken before the upgrade, because the outskirts are to grow by the difference between the two
  // levels and not to a fixed size.
  const int room = Part(ModuleType::Outskirt).TotalCapacity();
  // Levels 49 and 50, at the indices 48 and 49.
  const auto &now = Kind(1).levelConfigs[48], &next = Kind(1).levelConfigs[49];
  panel->UpgradeCastle();
  CHECK(Qov::QovApp::Instance().profile->castleLevel == 50);
  CHECK(Coins() == 0);
  // A building that stands beside the castle takes on its new level as well.
  CHECK(map->allBuildings[2]->level == 50);
  CHECK(Part(ModuleType::Outskirt).TotalCapacity() ==
        room + next.listModuleSpacePoints[1] - now.listModuleSpacePoints[1]);
  CHECK_FALSE(FindNode("LevelUp"));
  panel->UpgradeCastle();
  CHECK(Qov::QovApp::Instance().profile->castleLevel == 50);
}
