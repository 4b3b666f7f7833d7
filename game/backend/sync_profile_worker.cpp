/*
 * Finishes the pending saves when the app is paused or quits, not on resume.
 */
#include "game/backend/sync_profile_worker.h"

#include "game/backend/qov_app.h"

namespace Qov {

void SyncProfileWorker::OnPause(bool paused) {
  if (paused) QovApp::Instance().FinishSaves();
}
void SyncProfileWorker::OnQuit() { QovApp::Instance().FinishSaves(); }

}  // namespace Qov
