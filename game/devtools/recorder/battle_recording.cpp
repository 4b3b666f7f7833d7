// What a battle tells the recorder.
#include "engine/base/log.h"
#include "engine/files/files.h"
#include "game/devtools/hooks.h"
#include "game/devtools/recorder/vnapm_tracker.h"

namespace Varnholt::DevTools {

// Empties the tracker's record for a new battle; without a tracker it does nothing.
void BeginChapter() {
  if (VNAPMTracker::I) VNAPMTracker::I->BeginChapter();
}

// Writes the table into the persistent folder under the given name, then switches the tracker off.
// The export itself also stops the joystick's logger.
void ExportActions(const std::string& fileName) {
  if (!VNAPMTracker::I) return;
  const std::string path = Files::Persistent() + "/" + fileName;
  Log("Export APM Data to: " + path);
  VNAPMTracker::I->ExportCsv(path);
  VNAPMTracker::I->SetEnabled(false);
}

}  // namespace Varnholt::DevTools
