/*
 * Checks saving and loading of whole objects and plain files, and the functions that build names
 * and paths. An object is written as one class and read as another, to show what a save survives
 * when fields change. The files lie in the folder that DataFolder provides.
 */
#include "tests/core/files/file_helper_test.h"

#include "game/core/files/file_helper.h"
#include "game/core/files/path_helper.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE_FIXTURE(DataFolder, "a table of fields outlives changes of its class") {
  // Comes from the list in seen, which the newer class wants as a number. The error is logged and
  // the other fields are still read.
  ExpectError("Exception: expected integer");
  TestLoop loop;
  CHECK(!FileHelper::LoadDataByBinary<NewSave>("save"));
  FileHelper::SaveDataToBinary("save", OldSave());
  CHECK(FileHelper::HasDataLocal("save"));
  CHECK(Files::Exists(Files::Persistent() + "/save.data"));
  // Fields are matched by name: gone has no taker, added is not in the file and keeps its 5, level
  // turns from a number into text, and isOpen from true into 1.
  NewSave save = *FileHelper::LoadDataByBinary<NewSave>("save");
  CHECK(save.name == "Ann");
  CHECK(save.level == "3");
  CHECK(save.isOpen == 1);
  CHECK(save.mood == Mood::Angry);
  CHECK(save.seen == 7);  // a list does not become a number
  CHECK(save.added == 5);
  FileHelper::DeleteFile("save");
  CHECK(!FileHelper::IsDataExists("save"));
}

TEST_CASE_FIXTURE(DataFolder, "whole files, and what is not there") {
  TestLoop loop;
  std::string path = PathHelper::GetLocalPath("notes/a.txt");
  // A missing file is answered in three ways: an empty text, no bytes, and an exception from
  // IsFile.
  CHECK(FileHelper::LoadFile(path) == "");
  CHECK(!FileHelper::LoadFileBinary(path));
  CHECK_THROWS(FileHelper::IsFile(path));
  FileHelper::SaveFile("Đảo", path);
  CHECK(FileHelper::LoadFile(path) == "Đảo");
  CHECK(FileHelper::IsFile(path));
  CHECK(!FileHelper::IsFile(Files::Persistent()));
  CHECK(FileHelper::SaveFileBinary("x", path));

  // The path is a file by now, so no folder can be made there; the answer is false and not an
  // exception.
  CHECK(!FileHelper::SaveFileBinary("x", path + "/below a file"));
}

TEST_CASE("names made of names") {
  // The second name does not appear in the result.
  CHECK(FileHelper::GenerateDataFileName("heroes", "7") == "heroesGuestData");
  CHECK(FileHelper::GenerateGuestFileName("heroes") == "heroesGuest");
  CHECK(FileHelper::FileNameToTitle("my_song-1,a.mp3", 99) == "my song 1 a");
  // The ending goes in any case of letters, then four characters are kept and the dots are added
  // beyond the limit.
  CHECK(FileHelper::FileNameToTitle("my_song-1,a.MP3", 4) == "my s...");
  CHECK(TruncateString("0123456789", 10) == "0123456789");
  // The limit counts letters and not bytes: these three take more than three bytes in UTF-8.
  CHECK(TruncateString("Đảo lớn", 3) == "Đảo...");
  CHECK(PathHelper::LoadUrl(PathHelper::GetTempPath("a")) == "file://" + Files::Temporary() + "/a");
  CHECK(PathHelper::StreamingURL().ends_with("!/assets/"));
}
