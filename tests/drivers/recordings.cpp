// What the recorder of developers leaves on the device.
#include "engine/files/files.h"
#include "engine/format/number.h"
#include "game/battle/battle_controller.h"
#include "tests/drivers/steps.h"

namespace Varnholt {

// The paths keep the order of Files::List, and CheckRecordings compares the last of them.
static std::vector<std::string> Recordings() {
  std::vector<std::string> paths;
  for (const Files::Entry& entry : Files::List(Files::Persistent()))
    if (entry.name.starts_with("apm_")) paths.push_back(Files::Persistent() + "/" + entry.name);
  return paths;
}

static void CheckRecordings(Testbed&, const Step& step) {
  const std::vector<std::string> paths = Recordings();
  if (paths.size() != size_t(step.numbers[0])) throw Problem(Format("{0} battles are recorded", {paths.size()}));
  // Where none are expected and none found, there is no last one for paths.back() to give.
  if (paths.empty()) return;
  const std::string last = Files::Read(paths.back()).value();
  // One newline doesn't count as a second, so 61 of them stand for 60 seconds. Against 60.8
  // seconds played that is 0.8 off and passes; against 61.5 it is 1.5 off and throws.
  const auto seconds = std::ranges::count(last, '\n') - 1;
  const float played = BattleController::instance->totalTimePlay;
  if (std::abs(float(seconds) - played) > 1.1f)
    throw Problem(Format("{0} seconds are recorded of a battle that took {1}", {seconds, played}));
}
static const StepForm recordedStep("recorded N battles", "by developers' tools, the last one second by second",
                                   CheckRecordings);

}  // namespace Varnholt
