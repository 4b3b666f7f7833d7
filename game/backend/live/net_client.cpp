/*
 * Keeps one connection to the backend alive and turns its messages into actions of the game.
 * `Connect` remembers its target, the connection events move `status`, and `OnFrame` acts on that:
 * it pings while connected and calls `Connect` again after a loss. Incoming messages carry an id
 * and a payload, and `OnMessage` picks the handler by the id.
 */
#include "game/backend/live/net_client.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "game/backend/backend_settings.h"
#include "game/backend/live/rpc_events.h"
#include "game/backend/qov_app.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/texts/string_format.h"
#include "game/data/const_string.h"
#include "game/economy/chest_data_manager.h"
#include "game/startup/authentication_manager.h"

namespace Qov {

constexpr float timeToReconnect = 3;  // seconds

// ---- the connection

void NetClient::Connect(std::string toHost, int toPort, int64_t player) {
  if (status != SocketConnectionStatus::Initializing && status != SocketConnectionStatus::Disconnected)
    DisconnectFromClient();
  // `OnFrame` passes `host` itself when it reconnects; `toHost` is a copy, so moving it back is
  // fine.
  host = std::move(toHost);
  port = toPort;
  playerId = player;
  server = &client.Connect(host, port, ConnectionData());
  status = SocketConnectionStatus::Connecting;
  Log("[VarnholtSocket] Connect");
}

// The fields have no names, so the reader at the other end depends on their order: key word,
// player, session.
std::string NetClient::ConnectionData() const {
  MessageWriter data;
  data.PutText(BackendSettings::Get().socketKeyWord);
  data.PutInt64(playerId);
  data.PutText(TextForm<Guid>::ToText(QovApp::Instance().sessionId));
  return data.Bytes();
}

void NetClient::DisconnectFromClient() {
  status = SocketConnectionStatus::Disconnected;
  // Cleared before `DisconnectAll`, so that an event raised by it no longer matches `server` and
  // can't turn a wanted end into `LostConnected`, which would reconnect.
  server = nullptr;
  client.DisconnectAll();
  Log("[VarnholtSocket] disconnect");
}

void NetClient::SendMessage2Server(const std::string& packetId, const std::string& payload) {
  // Nothing is queued: what is sent while connecting or after a loss is gone, and the caller isn't
  // told.
  if (!server || status != SocketConnectionStatus::Connected) return;
  MessageWriter message;
  message.PutText(packetId);
  message.PutText(payload);
  client.Send(*server, message);
  if (packetId != "ping") Log("[VarnholtSocket] send " + packetId);
}

void NetClient::OnStart() { Log("Client start"); }

void NetClient::OnFrame() {
  client.Poll();
  if (status == SocketConnectionStatus::LostConnected) {
    cooldownReconnect += Time::FrameUnscaled();
    // This sets `Connecting`, so the next frame doesn't start another attempt. If this one fails
    // without a final reason, `OnDisconnected` starts the three seconds anew.
    if (cooldownReconnect >= timeToReconnect) Connect(host, port, playerId);
  } else if (status == SocketConnectionStatus::Connected) {
    cooldownToPing += Time::FrameUnscaled();
    // With `timeToPing` at 2, a ping goes out in the first frame that brings the sum above two
    // seconds.
    if (cooldownToPing <= timeToPing) return;
    cooldownToPing = 0;
    SendMessage2Server("ping", "");
  }
}

void NetClient::OnConnected(UdpPeer& peer) {
  if (&peer != server) return;
  status = SocketConnectionStatus::Connected;
  Log("[VarnholtSocket] OnConnectedEvent");
}

void NetClient::OnDisconnected(UdpPeer& peer, DisconnectReason reason) {
  Log("[VarnholtSocket] OnDisconnectedEvent");
  if (&peer != server) return;  // one that a newer connection took the place of
  server = nullptr;
  const bool isFinal = reason == DisconnectReason::Rejected || reason == DisconnectReason::InvalidProtocol ||
                       reason == DisconnectReason::UnknownHost;
  // `OnFrame` reconnects in `LostConnected` only, so leaving before that is set means no further
  // attempt.
  if (isFinal) return;
  status = SocketConnectionStatus::LostConnected;
  cooldownReconnect = 0;
}

// ---- what the backend tells

namespace {

void Inform(const std::string& text, Callback<> action) {
  // Without a controller the message is dropped, and its action never runs.
  if (!NotificationController::instance) return;
  NotificationController::instance->Initialize()
      .SetInformationTitle()
      .SetText(text)
      .WithYesButton(Localized("OK"), std::move(action))
      .Show();
}

void LogOut() { AuthenticationManager::Instance()->LogoutSameAccount(); }

void OnAddResources(const std::string& payload) {
  ChestDataManager::Instance()->ProcessAndClaimRewards(FromJson<std::vector<GameResource>>(payload), "server",
                                                       "server");
}

void OnLoadResource(const std::string& payload) {
  AuthenticationManager::Instance()->ReloadProfile(FromJson<RpcLoadResourceEvent>(payload));
}

void OnShowMessage(const std::string& payload) {
  const auto notification = FromJson<RpcShowNotification>(payload);
  // Signing out hangs on the OK button; any other action just shows the text.
  Inform(notification.message, notification.action == "force-quit" ? LogOut : nullptr);
}

void OnCallAction(const std::string& payload) {
  // Any other action is ignored.
  if (FromJson<RpcActionEvent>(payload).action != "reload-cloud-config") return;
  RemoteConfigSDK::Instance()->FetchDataAsync();
  // The next start asks for the tables anew.
  Preferences::SetText(PlayerPrefsKey::LAST_FETCH_METADATA,
                       StringFormat::DateTimeToString(DateTime(), StringFormat::DateTimeFormat::DateAndTime));
}

}  // namespace

void NetClient::OnPlayerConnected(const std::string& payload) const {
  const Guid& mine = QovApp::Instance().sessionId;
  // Without a session of its own, every id would look like another device.
  if (mine.IsEmpty() || status != SocketConnectionStatus::Connected) return;
  // The event also comes for this session's own connection, which must not sign the player out.
  if (FromJson<RpcPlayerConnectedEvent>(payload).sessionId == mine) return;
  AuthenticationManager::Instance()->OnAnotherDevice();
}

void NetClient::OnMessage(UdpPeer&, MessageReader message) {
  // Reads the id first, then the payload: C++ evaluates the declarators of one declaration from
  // left to right, and the reader moves on with each call.
  const std::string id = message.GetText(), payload = message.GetText();
  Log("[VarnholtSocket] Receive message: " + id);
  // An id that matches none of these has no effect beyond the log line above.
  if (id == "add-resources")
    OnAddResources(payload);
  else if (id == "load-resource")
    OnLoadResource(payload);
  else if (id == "player-connect")
    OnPlayerConnected(payload);
  else if (id == "show-message")
    OnShowMessage(payload);
  else if (id == "call-action")
    OnCallAction(payload);
}

}  // namespace Qov
