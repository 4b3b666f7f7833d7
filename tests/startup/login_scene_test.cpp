#include "game/backend/qov_app.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/pve/pve_data_manager.h"
#include "tests/backend/played_device.h"

using namespace Varnholt;

TEST_CASE("the first battle begins with a new run, and with one hero in the team who is owned once") {
  Qov::PlayedDevice device;
  auto start = [&] {
    bool isInBattle = false;
    device.StartAnew();
    DefineScene("BattleScene", [&](Node&) { isInBattle = true; });
    LoadScene("start");
    device.Run([&] { return isInBattle; });
    REQUIRE(isInBattle);
  };
  start();
  Qov::QovApp& app = device.App();
  app.profile->team.emplace();
  app.profile->datas[PVEDataManager::PLAYER_DATA_KEY] = R"({"isNewData": false, "level": 7})";
  app.MarkUnsentParts();
  REQUIRE(device.Await(app.FinishUploads()));

  start();
  CHECK(PVEDataManager::Instance()->GetPVEPlayerData().isNewData);
  CHECK(device.App().profile->team->slot1HeroId == 1);
  CHECK(HeroCollectionManager::Instance()->MyHeroes().size() == 1);
}
