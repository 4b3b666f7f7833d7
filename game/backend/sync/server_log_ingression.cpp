/*
 * Queues player actions and currency changes while a player is signed in, and hands them to
 * ProfileService in batches. OnFrame adds up unscaled frame time and calls ForwardLog once more
 * than 20 seconds have gone by.
 */
#include "game/backend/sync/server_log_ingression.h"

#include "engine/data/json.h"
#include "game/backend/qov_app.h"

namespace Qov {

constexpr float secondsBetweenBatches = 20;

void ServerLogIngression::EnqueueLog(const std::string& action, const std::string& subAction,
                                     const std::string& subject, Value::Table data) {
  if (!QovApp::Instance().isLoggedIn) return;
  InstanceSafe()->playerActionLogs.push_back(
      {{}, action, subAction, WriteJson(std::move(data)), subject, DateTime::UtcNow()});
}

void ServerLogIngression::EnqueueCurrencyChangeLog(CurrencyType type, int beforeAmount, int amount, int afterAmount,
                                                   const std::string& action) {
  if (!QovApp::Instance().isLoggedIn) return;
  InstanceSafe()->resourceChangeLogs.push_back(
      {{}, ItemCategory::Currency, int(type), beforeAmount, amount, afterAmount, action, DateTime::UtcNow()});
}

void ServerLogIngression::OnFrame() {
  cooldown += Time::FrameUnscaled();
  if (cooldown <= secondsBetweenBatches) return;
  ForwardLog();
  cooldown = 0;
}

void ServerLogIngression::ForwardLog() {
  ProfileService& service = QovApp::Instance().profileService;
  // The queue is swapped for an empty one before the call, so an entry that comes in meanwhile
  // belongs to the next batch. An empty queue makes no call.
  if (const auto logs = std::exchange(playerActionLogs, {}); !logs.empty()) service.UpdateActionLogs(logs);
  if (const auto logs = std::exchange(resourceChangeLogs, {}); !logs.empty()) service.UpdateChangeLogs(logs);
}

}  // namespace Qov
