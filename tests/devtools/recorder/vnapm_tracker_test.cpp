/*
 * Logs actions, exports them through DevTools and compares the tables that were written, which
 * covers the counts per second, the averages over windows and an export that fails. BeginChapter
 * starts each recording afresh.
 */
#include "game/devtools/recorder/vnapm_tracker.h"

#include "engine/files/files.h"
#include "game/devtools/hooks.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

struct Recording : DataFolder, TestLoop {
  VNAPMTracker& tracker = *NewNode("Recorder")->Add<VNAPMTracker>();

  void Play(std::initializer_list<float> secondsHeld) {
    DevTools::BeginChapter();
    for (float seconds : secondsHeld) VNAPMTracker::LogAction(ActionType::Movement, seconds);
  }
  /// What a file holds below its header; none when there is no such file.
  static std::optional<std::string> Rows(const std::string& name) {
    const std::string header = "\xEF\xBB\xBFsecond,APM,APM_TucThi_5,APM_TucThi_5_EMA,APM_TucThi_30\n";
    const std::optional<std::string> table = Files::Read(Files::Persistent() + "/" + name);
    if (!table) return std::nullopt;
    CHECK(table->starts_with(header));
    return table->substr(header.size());
  }
};

TEST_CASE("each battle leaves a table of its own") {
  Recording recording;
  // A second of movement counts as 60 actions, so 10/60 s gives 10, and the extra 0.001 keeps it
  // from being cut to 9. In the third row the sum is 10 + 20 + 30 = 60, which gives 60 / 5 = 12
  // and 60 / 30 = 2.
  recording.Play({10 / 60.0f + 0.001f, 20 / 60.0f + 0.001f, 0.5f});
  DevTools::ExportActions("first.csv");
  CHECK(Recording::Rows("first.csv") == "0,10,2,2,0\n1,20,6,2,1\n2,30,12,3,2\n");

  recording.Play({0.5f});
  DevTools::ExportActions("second.csv");
  CHECK(Recording::Rows("second.csv") == "0,30,6,6,1\n");

  recording.Play({});
  DevTools::ExportActions("third.csv");
  CHECK(Recording::Rows("third.csv") == "");
}

TEST_CASE("a battle longer than the room for it keeps its beginning") {
  Recording recording;
  recording.tracker.maxChapterSeconds = 2;
  // With a limit of 2, seconds 0 to 2 are kept and the two later entries are dropped.
  recording.Play({0, 0.5f, 0, 0.5f, 0.5f});
  CHECK(recording.tracker.apmSeries == std::vector{0, 30, 0});
  CHECK(recording.tracker.totalPerSec == std::vector{0, 30, 0});
}

TEST_CASE("a table that can't be written holds nothing up") {
  Recording recording;
  // A plain file stands where the export needs a folder, so writing below it fails. The recording
  // must survive that for the next export.
  Files::Write(Files::Persistent() + "/file", "");
  recording.Play({0.5f});
  DevTools::ExportActions("file/first.csv");
  CHECK_FALSE(Files::Exists(Files::Persistent() + "/file/first.csv"));
  DevTools::ExportActions("first.csv");
  CHECK(Recording::Rows("first.csv") == "0,30,6,6,1\n");
}

TEST_CASE("a window ends with its middle, and with the series") {
  const std::vector series{1, 2, 4, 8};
  // The second argument is the last place of the window, the third its length. Four places ending
  // at 5 are 2 to 5, of which only 2 and 3 exist: 4 + 8 = 12. Places outside the series add
  // nothing.
  CHECK(VNAPMTracker::SumWindow(series, 2, 5) == 7);
  CHECK(VNAPMTracker::SumWindow(series, 3, 2) == 12);
  CHECK(VNAPMTracker::SumWindow(series, 5, 4) == 12);
  CHECK(VNAPMTracker::SumWindow(series, 9, 2) == 0);
}
