/*
 * Saves, reloads and deletes the records that older versions kept in files of their own, and shows
 * what each does when its file is damaged or missing. A last test covers the offline hero store,
 * which works in memory.
 */
#include "game/data/saves/legacy_saves.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(DataFolder, "records of older versions are read back") {
  ExpectError("Failed to deserialize");
  TestLoop loop;
  CharacterStas arthur("Arthur");
  CHECK(!arthur.HasDataLocal());
  arthur.Unlock();
  arthur.SetStas({.hp = 120, .spd = 4});
  arthur.Save();
  CharacterStas again("Arthur");
  again.LoadLocal();
  CHECK(again.isUnlock);
  CHECK(again.hp == 120);
  Files::Write(Files::Persistent() + "/ArthurGuestData.data", "damaged");
  // The damaged file leaves the object as the earlier load had filled it.
  again.LoadLocal();
  CHECK(again.hp == 120);
  again.DeletePlayerDataFile();
  CHECK(!arthur.HasDataLocal());

  std::optional<PlayerData> player;
  PlayerData{.coin = 7, .playerSelectedHero = "Lunar"}.Save();
  PlayerData::LoadLocal(player);
  CHECK(player->coin == 7);
  CHECK(player->playerSelectedHero == "Lunar");
  PlayerData::DeletePlayerDataFile();
  // `player` still holds the record read before; loading without a file has to empty it.
  PlayerData::LoadLocal(player);
  CHECK(!player);

  std::optional<PlayerUnlockedData> unlocked;
  PlayerUnlockedData{.heroUnlocked = {"Arthur", "Ariel"}}.Save();
  PlayerUnlockedData::LoadLocal(unlocked);
  CHECK(unlocked->heroUnlocked.size() == 2);
}

TEST_CASE_FIXTURE(DataFolder, "the offline hero store counts heroes by their place, and its file holds none") {
  TestLoop loop;
  LocalhostHeroCollectionDataManagementService store;
  CHECK(!store.LoadLocal());
  store.AddHeros({{.id = 1}, {.id = 2}, {.id = 10}, {.id = 11}});
  // Place 3, counted from one, is the hero with id 10. With four heroes, place 5 is out of range
  // and throws.
  CHECK(store.UpgradeHeroLevel(3)->id == 10);
  CHECK(store.UpgradeHeroSkill(3, 1)->level == 2);
  CHECK(store.GetTeamData().size() == 3);
  CHECK_THROWS(store.UpgradeHeroStar(5));
  CHECK_THROWS(store.GetHeroData(1));
  // The file exists but lists no heroes, which differs from the missing file that gives no value
  // at all.
  CHECK(store.LoadLocal()->empty());
  store.DeletePlayerDataFile();
  CHECK(!store.LoadLocal());
}
