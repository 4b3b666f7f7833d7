#include "game/backend/sync/sync_profile_worker.h"

#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/net/web_request.h"
#include "game/backend/qov_app.h"

namespace Qov {

constexpr float longestQuit = 2, longestPause = 0.5f;  // seconds that the player waits for the backend

void SyncProfileWorker::OnFrame() {
  cooldown += Time::FrameUnscaled();
  if (Device::GetReachability() == Device::Reachability::None) {
    isLostConnected = true;
  } else if (cooldown >= time) {
    cooldown = 0;
    Check();
  }
}

void SyncProfileWorker::Check() {
  QovApp& app = QovApp::Instance();
  if (!isLostConnected && app.IsSyncDailyOnly() && syncCount < daily) {
    ++syncCount;
    return;
  }
  isLostConnected = false;
  syncCount = 0;
  app.SyncChangedData();
}

void SyncProfileWorker::OnFocus(bool focused) {
  if (focused) return;
  syncCount = 0;
  QovApp::Instance().SyncChangedData();
  Log("SyncWorker: OnApplicationFocus");
}

void SyncProfileWorker::OnPause(bool paused) {
  if (paused) Leave("SyncWorker: OnApplicationPause", longestPause);
}

void SyncProfileWorker::OnQuit() {
  const auto began = std::chrono::steady_clock::now();
  Leave("SyncWorker: OnApplicationQuit", longestQuit);
  // Whatever else is on its way gets the rest of the time.
  WaitForRequests(longestQuit - std::chrono::duration<float>(std::chrono::steady_clock::now() - began).count());
  QovApp::Instance().FinishSaves();
}

/// Nobody knows whether there will be another frame.
void SyncProfileWorker::Leave(const char* how, float longest) {
  Log(how);
  syncCount = 0;
  QovApp::Instance().FinishUploadsNow(longest);
}

}  // namespace Qov
