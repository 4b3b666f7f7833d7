#include "game/backend/sync/sync_profile_worker.h"

#include "engine/base/log.h"
#include "engine/files/device.h"
#include "engine/net/web_request.h"
#include "game/backend/qov_app.h"

namespace Qov {

constexpr float longestQuit = 2;  // seconds that the player waits for the backend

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
  if (paused) Leave("SyncWorker: OnApplicationPause");
}

void SyncProfileWorker::OnQuit() {
  Leave("SyncWorker: OnApplicationQuit");
  WaitForRequests(longestQuit);
  QovApp::Instance().FinishSaves();
}

/// Nobody knows whether there will be another frame.
void SyncProfileWorker::Leave(const char* how) {
  Log(how);
  syncCount = 0;
  QovApp::Instance().SyncChangedTag();
  QovApp::Instance().FinishSaves();
}

}  // namespace Qov
