/*
 * Checks that DeviceKey seals and opens texts while its file can't be written, and that they still
 * open in the next run.
 */
#include "game/backend/device_key.h"

#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Qov;

TEST_CASE_FIXTURE(DataFolder, "a key that the disk refuses serves all the same, and is written once it can be") {
  const std::string obstacle = Files::Persistent() + "/device_key.new";
  std::string first, second;
  {
    TestLoop run;
    // A folder in the new file's place makes writing fail.
    Files::MakeFolder(obstacle);
    first = DeviceKey::Seal("access");
    second = DeviceKey::Seal("refresh");
    REQUIRE(!Files::Exists(Files::Persistent() + "/device_key"));
    CHECK(DeviceKey::Open(first) == "access");
    Files::Delete(obstacle);
    // Sealing once more writes the key.
    DeviceKey::Seal("another");
  }
  TestLoop nextRun;
  CHECK(DeviceKey::Open(second) == "refresh");
}
