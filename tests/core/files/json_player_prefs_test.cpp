/*
 * Writes preferences to a JSON file, reads them back through a second object, and tries values and
 * files that don't fit.
 */
#include "game/core/files/json_player_prefs.h"
#include "engine/data/json.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("preferences in a JSON file of their own") {
  DataFolder folder;
  std::string path = Files::Persistent() + "/deep/prefs.json";
  JsonPlayerPrefs prefs(path);
  prefs.SetString("name", "Ann");
  prefs.SetInt("level", 7);
  prefs.SetFloat("volume", 1.5f);
  // The new value takes the old one's place, so name stays first in the file.
  prefs.SetString("name", "Bo");
  prefs.Save();
  CHECK(Files::Read(path).value_or("") ==
        "{\"playerPrefs\":[{\"key\":\"name\",\"value\":\"Bo\"},{\"key\":\"level\",\"value\":\"7\"},"
        "{\"key\":\"volume\",\"value\":\"1.5\"}]}\n");

  // Not followed by Save, so the file keeps its values.
  prefs.DeleteAll();
  CHECK(!prefs.HasKey("name"));
  JsonPlayerPrefs again(path);  // only what was saved
  CHECK(again.GetString("name", "nobody") == "Bo");
  CHECK(again.GetInt("level") == 7);
  CHECK(again.GetFloat("volume") == 1.5f);
  CHECK(again.GetInt("name", 3) == 3);
  // 1.5 is no whole number, so the default is returned.
  CHECK(again.GetInt("volume", 3) == 3);
  CHECK(again.GetFloat("name", 0.5f) == 0.5f);
  // Too large for an int.
  again.SetString("huge", "99999999999");
  CHECK(again.GetInt("huge", 3) == 3);
  // Blanks and the comma are skipped: -1250.5 times 10.
  again.SetString("odd", " -1,250.5e1 ");
  CHECK(again.GetFloat("odd") == -12505);
  again.DeleteKey("level");
  CHECK(again.GetInt("level", -1) == -1);

  Files::Write(path, "{ half");
  CHECK_THROWS_AS(JsonPlayerPrefs{path}, DataError);
  // No folder can be made under /proc.
  CHECK_THROWS(JsonPlayerPrefs("/proc/nowhere/prefs.json").Save());
}
