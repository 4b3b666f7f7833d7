/*
 * Keeps one number per record of how busy the thumb was, and writes them as a table with running
 * averages. LogAction passes records to the single tracker, which files them by slot, in total and
 * by type, until BeginChapter empties everything. ExportCsv derives its averages from the plain
 * series, or from the built-in sample in a test.
 */
#include "game/devtools/recorder/vnapm_tracker.h"

#include "engine/base/log.h"
#include "engine/files/files.h"
#include "engine/format/number.h"
#include "engine/time/clock.h"
#include "game/devtools/recorder/joystick_apm_logger.h"

namespace Varnholt {

// Turns holding time into actions: half a second held counts as 30.
constexpr float actionsPerSecond = 60;  // of a thumb that never rests
constexpr int shortWindow = 5, longWindow = 30;
constexpr float smoothing = 0.1f;
constexpr char byteOrderMark[] = "\xEF\xBB\xBF";

const std::vector<int> VNAPMTracker::TEST_APM = {
    5,  6,  1,  1,  45, 50, 57, 51, 57, 47, 45, 56, 51, 48, 48, 53, 9,  36, 1,  3,  33, 31, 32, 32, 25, 40, 20, 34, 28,
    27, 6,  23, 2,  6,  10, 8,  5,  5,  57, 49, 52, 58, 59, 58, 58, 52, 58, 55, 57, 48, 52, 51, 7,  39, 22, 6,  36, 38,
    2,  28, 14, 0,  23, 37, 34, 46, 17, 49, 39, 44, 3,  5,  0,  2,  5,  1,  6,  54, 59, 51, 57, 57, 54, 51, 54, 52, 53,
    58, 54, 53, 25, 36, 30, 34, 52, 34, 32, 45, 7,  42, 21, 50, 42, 42, 1,  34, 9,  20, 42, 25, 27, 32, 2,  10, 12, 11,
    6,  1,  2,  46, 60, 56, 59, 53, 51, 54, 46, 57, 54, 48, 59, 59, 44, 60, 48, 54, 31, 50, 54, 2,  7,  39, 37, 58, 35,
    48, 58, 34, 31, 1,  60, 29, 32, 60, 40, 56, 58, 43, 44, 40, 36, 53, 2,  13, 9,  4,  20, 4,  4,  7};

void VNAPMTracker::OnWake() {
  // A later tracker removes itself before it touches the shared pointer, so the first one and its
  // record survive a change of scene.
  if (I) return Destroy(node);
  I = this;
  node->KeepAcrossScenes();
  BeginChapter();
}

void VNAPMTracker::BeginChapter() {
  // One more than the limit, because Record also accepts the slot equal to it: 1800 needs the
  // indexes 0 to 1800.
  const std::vector<int> none(size_t(maxChapterSeconds) + 1);
  totalPerSec = none;
  apmSeries.clear();
  for (const auto& [name, type] : TypeOf<ActionType>().names) {
    // Each type needs its full row here, since Record writes into the row by index without
    // checking its length.
    perTypePerSec[ActionType(type)] = none;
    apmByType[ActionType(type)].clear();
  }
  second = 0;
  startTime = float(Time::Game());
}

void VNAPMTracker::LogAction(ActionType type, float timeHolding) {
  if (I) I->Record(type, int(timeHolding * actionsPerSecond));
}

void VNAPMTracker::Record(ActionType type, int value) {
  // Past the limit records are dropped, which keeps the index below within the rows.
  if (second > maxChapterSeconds) return;
  totalPerSec[size_t(second)] += value;
  perTypePerSec[type][size_t(second)] += value;
  // Moves on by one for each record, not by the clock, so slots are seconds only if one record
  // arrives per second.
  ++second;
  apmSeries.push_back(value);
  apmByType[type].push_back(value);
}

// ---- the table

int VNAPMTracker::SumWindow(const std::vector<int>& arr, int centerSec, int window) {
  int sum = 0;
  // Clipped at both ends: for slot 2 and a window of 5 it adds slots 0 to 2.
  for (int i = std::max(0, centerSec - window + 1); i <= std::min(centerSec, int(arr.size()) - 1); ++i)
    sum += arr[size_t(i)];
  return sum;
}

std::vector<float> VNAPMTracker::ComputeEMA(const std::vector<float>& input, float alpha) {
  std::vector<float> output = input;
  // With an alpha of 0.1, a previous 50 and an input of 10 give 45 + 1 = 46. The first value is
  // taken over unchanged, and an empty input stays empty.
  for (size_t i = 1; i < output.size(); ++i) output[i] = (1 - alpha) * output[i - 1] + alpha * input[i];
  return output;
}

static std::vector<float> Averages(const std::vector<int>& series, int window) {
  std::vector<float> averages;
  // Divides by the full window even at the start, where fewer values exist, and drops the
  // fraction: 5 and 6 give 11 / 5 = 2 in slot 1.
  for (int i = 0; i < int(series.size()); ++i)
    averages.push_back(float(VNAPMTracker::SumWindow(series, i, window) / window));
  return averages;
}

void VNAPMTracker::ExportCsv(const std::string& filePath) const {
  const std::vector<int>& series = isTest ? TEST_APM : apmSeries;
  const std::vector<float> shortAverages = Averages(series, shortWindow), longAverages = Averages(series, longWindow);
  // Smooths the short averages, not the raw values, so their cut fractions carry over.
  const std::vector<float> smoothed = ComputeEMA(shortAverages, smoothing);
  std::string table = std::string(byteOrderMark) + "second,APM,APM_TucThi_5,APM_TucThi_5_EMA,APM_TucThi_30\n";
  for (size_t i = 0; i < series.size(); ++i)
    table +=
        Format("{0},{1},{2},{3},{4}\n", {i, series[i], int(shortAverages[i]), int(smoothed[i]), int(longAverages[i])});
  const bool isWritten = Files::Write(filePath, table);
  // The logger is stopped even if writing failed; only the message below depends on success.
  if (JoystickAPMLogger::instance) JoystickAPMLogger::instance->Stop();
  if (isWritten) Log("APM CSV exported: " + filePath);
}

}  // namespace Varnholt
