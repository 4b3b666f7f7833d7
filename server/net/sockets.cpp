#include "server/net/sockets.h"

namespace Server {

constexpr size_t longest = 60'000;  // bytes of a text, with room to spare
constexpr int longestSilence = 20;  // milliseconds between looks at what is overdue

Sockets::~Sockets() {
  isOver = true;
  if (thread.joinable()) thread.join();
}

void Sockets::Begin(const std::string& store) {
  sessions.emplace(store);
  thread = std::thread([this] { Run(); });
}

void Sockets::Run() {
  while (!isOver) {
    host.Wait(longestSilence);
    while (callers > 0) std::this_thread::yield();  // in a flood they would never get their turn
    std::scoped_lock hold(lock);
    host.Poll();
  }
}

/// A session has one connection: its device has left the others, whether they know it yet or not.
bool Sockets::Accepts(UdpPeer& peer, MessageReader introduction) {
  const std::string word = introduction.GetText();
  const int64_t player = introduction.GetInt64();
  const std::string session = introduction.GetText();
  const bool isKnown = !keyWord.empty() && word == keyWord && !introduction.HasFailed() &&
                       sessions->Number("SELECT 1 FROM sessions WHERE id = ? AND player = ?", session, player);
  if (!isKnown) return false;
  for (const auto& [other, owner] : owners)
    if (owner.session == session) host.Disconnect(*other);
  owners[&peer] = {player, session};
  return true;
}

/// The player's other devices learn that they were left.
void Sockets::OnConnected(UdpPeer& peer) {
  const int64_t player = owners[&peer].player;
  auto newest = sessions->Text("SELECT id FROM sessions WHERE player = ? ORDER BY number DESC LIMIT 1", player);
  if (newest) Tell(player, "player-connect", Value::Table{{"SessionId", *newest}});
}

int Sockets::Tell(int64_t player, std::string_view packet, const Value& payload) {
  MessageWriter message;
  message.PutText(packet);
  message.PutText(WriteJson(payload));
  int reached = 0;
  for (const auto& [peer, owner] : owners)
    if (player == 0 || owner.player == player) host.Send(*peer, message), ++reached;
  return reached;
}

std::unique_lock<std::mutex> Sockets::Hold() {
  ++callers;
  std::unique_lock hold(lock);
  --callers;
  return hold;
}

int Sockets::Send(int64_t player, std::string_view packet, const Value& payload) {
  const auto hold = Hold();
  return Tell(player, packet, payload);
}

int Sockets::Count() {
  const auto hold = Hold();
  return int(owners.Size());
}

int Sockets::SendList(int64_t player, std::string_view packet, const Value& list, const char* name) {
  const Value::List& items = list.Items();
  int reached = 0;
  for (size_t next = 0; next < items.size();) {
    Value::List part;
    for (size_t size = 0; next < items.size(); part.push_back(items[next++]))
      if ((size += WriteJson(items[next]).size() + 1) > longest && !part.empty()) break;
    reached = Send(player, packet, name ? Value(Value::Table{{name, std::move(part)}}) : Value(std::move(part)));
  }
  return reached;
}

}  // namespace Server
