#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

ENUM(ActionType, Combat, Movement, Skill, Targeting, UI, Other)

/// How busy the player's thumb was in each second of a battle. The first one stays for the whole run, and records one
/// battle after the other.
class VNAPMTracker : public Component {
public:
  static inline Ref<VNAPMTracker> I;
  static const std::vector<int> TEST_APM;  // looks like a fight

  int maxChapterSeconds = 1800, windowSeconds = 10;
  bool isTest = false;  // writes `TEST_APM` in place of what was recorded

  std::vector<int> totalPerSec, apmSeries;
  Map<ActionType, std::vector<int>> perTypePerSec, apmByType;
  int second = 0;  // the next one
  float startTime = 0;

  void BeginChapter();
  /// One more slot. Nothing when nobody records, or when the battle is longer than there is room for.
  static void LogAction(ActionType type, float timeHolding);
  /// As a table with averages over 5 and 30 slots. That ends the recording.
  void ExportCsv(const std::string& filePath) const;

  /// Of the `window` values that end with `centerSec`.
  static int SumWindow(const std::vector<int>& arr, int centerSec, int window);
  /// Each value follows the input by a share of `alpha`.
  static std::vector<float> ComputeEMA(const std::vector<float>& input, float alpha);

  void OnWake() override;

private:
  void Record(ActionType type, int value);
  FIELDS(VNAPMTracker, maxChapterSeconds, windowSeconds, isTest)
};

}  // namespace Varnholt
