/*
 * Exercises file writing and the preferences stored on top of it, each test in the folder of its
 * fixture. Writes go through a neighbouring ".new" file, which the tests block by putting a folder
 * in its place, and power cuts are played through by loading the state left at each step.
 * Background work forms one queue shared by plain writes and preference flushes, so the tests call
 * FinishBackground before they judge its final result.
 */
#include "engine/files/files.h"

#include <doctest/doctest.h>

#include <filesystem>
#include <future>
#include <thread>

#include "engine/files/preferences.h"
#include "engine/loop/loop.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/expected_errors.h"
#include "tests/engine/power_cut.h"

using namespace Engine;

TEST_CASE_FIXTURE(DataFolder, "a file is written whole or not at all") {
  std::string path = Files::Persistent() + "/deep/save";
  CHECK(!Files::Read(path));
  // The length is given because a plain literal would end at the zero byte; reading must return
  // all three bytes.
  CHECK(Files::Write(path, std::string("a\0b", 3)));
  CHECK(Files::Read(path) == std::string("a\0b", 3));

  Files::MakeFolder(path + ".new");  // the new file can't be made
  CHECK(!Files::Write(path, "lost"));
  CHECK(Files::Read(path) == std::string("a\0b", 3));
  Files::Delete(path + ".new");
  CHECK(Files::Write(path, "next"));
  // One entry means that neither the failed write nor the successful one left a temporary file
  // behind.
  CHECK(Files::List(Files::Persistent() + "/deep").size() == 1);
}

TEST_CASE_FIXTURE(DataFolder, "a power cut leaves the old file or the new one, whole") {
  // Letters and lengths both differ, so a mixture, a file cut short or old bytes left at the end
  // would equal neither text.
  std::string before(9000, 'a'), after(5000, 'b');
  Files::Write(Files::Persistent() + "/save", before);
  auto found = LoadAfterPowerCuts([&] { Files::Write(Files::Persistent() + "/save", after); },
                                  [] { return Files::Read(Files::Persistent() + "/save").value_or("none"); });
  CHECK(found.size() == 5);  // before writing, flushing, renaming and flushing the folder, and after it
  CHECK(found.front() == before);
  CHECK(found.back() == after);
  for (const std::string& bytes : found) CHECK((bytes == before || bytes == after));
}

TEST_CASE_FIXTURE(DataFolder, "preferences outlive a power cut and damage in any byte") {
  ExpectError("preferences.json can't be read and begins anew");
  Preferences::SetText("name", "old");
  Preferences::Flush();
  auto name = [] { return Preferences::GetText("name"); };
  auto found = LoadAfterPowerCuts([] { Preferences::SetText("name", "new"), Preferences::Flush(); }, name);
  CHECK(found.front() == "old");
  CHECK(found.back() == "new");
  for (const std::string& one : found) CHECK((one == "old" || one == "new"));

  std::string whole = *Files::Read(Files::Persistent() + "/preferences.json"), folder = Files::Persistent();
  for (size_t i = 0; i < whole.size(); ++i)
    for (char byte : {'\0', '"', '}', '\xFF'}) {
      std::string damaged = whole;
      damaged[i] = byte;
      // Each damaged copy gets a folder of its own, so the preferences have to load it afresh. The
      // byte is named by its number: a quote at position 3 gives "3_34".
      Files::SetPersistent(folder + "/" + std::to_string(i) + "_" + std::to_string(byte));
      Files::Write(Files::Persistent() + "/preferences.json", damaged);
      // Only the absence of an exception is asked for, since some damage leaves readable JSON with
      // another name in it.
      CHECK_NOTHROW(name());
    }
  Files::SetPersistent(folder);
}

TEST_CASE_FIXTURE(DataFolder, "what is written in the background comes in order, whatever fails") {
  ExpectError("in the background: no room");
  const std::string path = Files::Persistent() + "/save";
  for (const char* text : {"first", "second", "last"}) {
    Files::InBackground([=] {
      // The first task is the slowest by 20 milliseconds. If the tasks ran side by side, its text
      // would land last and the final check would fail.
      std::this_thread::sleep_for(std::chrono::milliseconds(*text == 'f' ? 20 : 0));
      Files::Write(path, text);
    });
    // A task that throws stands between the writes, and the queue must log it and go on with the
    // next.
    Files::InBackground([] { throw std::runtime_error("no room"); });
  }
  Files::FinishBackground();
  CHECK(Files::Read(path) == "last");
}

TEST_CASE_FIXTURE(DataFolder, "preferences flushed in the background hold up nobody, and undo no later flush") {
  const std::string path = Files::Persistent() + "/preferences.json";
  auto stored = [&] { return Files::Read(path).value_or(""); };
  Preferences::SetText("name", "early");
  // The promise works as a gate: the queue stands still until set_value, so the check that nothing
  // is stored yet doesn't depend on timing.
  std::promise<void> slowDisk;
  std::future<void> diskIsFree = slowDisk.get_future();
  Files::InBackground([&] {
    diskIsFree.wait();
    // The pause gives the direct flush below a chance to run while the earlier one is still
    // queued. Whichever finishes last, "late" must remain in the file.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  });
  Preferences::FlushInBackground();
  CHECK(stored() == "");
  slowDisk.set_value();
  Preferences::SetText("name", "late");
  CHECK(Preferences::Flush());
  Files::FinishBackground();
  CHECK(stored().find("late") != std::string::npos);

  Files::MakeFolder(path + ".new");  // the new file can't be made
  Preferences::SetText("name", "last");
  Preferences::FlushInBackground();
  Files::FinishBackground();
  Files::Delete(path + ".new");
  // Nothing was set since the failed flush, so this one writes only if the failure left the
  // preferences marked as unsaved.
  Preferences::FlushInBackground();
  Files::FinishBackground();
  CHECK(stored().find("last") != std::string::npos);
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
  ExpectError("preferences.json can't be read and begins anew");
  Preferences::SetInt("lives", 3);
  Preferences::SetFloat("volume", 0.7f);
  Preferences::SetText("name", "Đảo");
  CHECK(Preferences::GetInt("lives") == 3);
  // The key exists but holds text, so asking for a number gives the fallback.
  CHECK(Preferences::GetInt("name", 8) == 8);
  CHECK(Preferences::Flush());
  // This value is never flushed, so the reload below must bring back 3.
  Preferences::SetInt("lives", 4);

  // Visiting another folder and asking for a key there makes the preferences let go of what they
  // hold in memory; the next question after returning reads the file again.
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
  // No flush is called here: the pause itself must store the 7.
  TellPause(true);
  reload();
  CHECK(Preferences::GetInt("lives") == 7);
  Preferences::Delete("lives");
  CHECK(!Preferences::Has("lives"));

  // The JSON breaks off after a complete entry. Even that entry is given up, so the fallback 1
  // comes back instead of 3.
  Files::Write(Files::Persistent() + "/preferences.json", "{\"lives\": 3, ");
  reload();
  CHECK(Preferences::GetInt("lives", 1) == 1);
  Preferences::SetInt("lives", 5);
  CHECK(Preferences::Flush());
}
