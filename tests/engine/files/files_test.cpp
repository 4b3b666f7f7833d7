#include "engine/files/files.h"

#include <doctest/doctest.h>

#include <filesystem>

#include "engine/files/preferences.h"
#include "engine/loop/loop.h"
#include "tests/engine/data_folder.h"

using namespace Engine;

TEST_CASE_FIXTURE(DataFolder, "a file is written whole or not at all") {
  std::string path = Files::Persistent() + "/deep/save";
  CHECK(!Files::Read(path));
  CHECK(Files::Write(path, std::string("a\0b", 3)));
  CHECK(Files::Read(path) == std::string("a\0b", 3));

  Files::MakeFolder(path + ".new");  // the new file can't be made
  CHECK(!Files::Write(path, "lost"));
  CHECK(Files::Read(path) == std::string("a\0b", 3));
  Files::Delete(path + ".new");
  CHECK(Files::Write(path, "next"));
  CHECK(Files::List(Files::Persistent() + "/deep").size() == 1);
}

TEST_CASE_FIXTURE(DataFolder, "deleting a folder never follows links") {
  std::string kept = Files::Persistent() + "/kept/file", gone = Files::Persistent() + "/gone";
  Files::Write(kept, "x");
  Files::MakeFolder(gone);
  std::filesystem::create_symlink(Files::Persistent() + "/kept", gone + "/link");
  CHECK(Files::Delete(gone));
  CHECK(Files::Exists(kept));
  CHECK(!Files::Exists(gone));
}

TEST_CASE_FIXTURE(DataFolder, "preferences are kept by flushing, and damage only costs their content") {
  Preferences::SetInt("lives", 3);
  Preferences::SetFloat("volume", 0.7f);
  Preferences::SetText("name", "Đảo");
  CHECK(Preferences::GetInt("lives") == 3);
  CHECK(Preferences::GetInt("name", 8) == 8);
  CHECK(Preferences::Flush());
  Preferences::SetInt("lives", 4);

  auto reload = [] {
    std::string folder = Files::Persistent();
    Files::SetPersistent("/tmp");
    Preferences::Has("");
    Files::SetPersistent(folder);
  };
  reload();
  CHECK(Preferences::GetInt("lives") == 3);
  CHECK(Preferences::GetFloat("volume") == 0.7f);
  CHECK(Preferences::GetText("name") == "Đảo");
  Preferences::SetInt("lives", 7);
  TellPause(true);
  reload();
  CHECK(Preferences::GetInt("lives") == 7);
  Preferences::Delete("lives");
  CHECK(!Preferences::Has("lives"));

  Files::Write(Files::Persistent() + "/preferences.json", "{\"lives\": 3, ");
  reload();
  CHECK(Preferences::GetInt("lives", 1) == 1);
  Preferences::SetInt("lives", 5);
  CHECK(Preferences::Flush());
}
