#pragma once
#include "game/data/profile/user_profile.h"
#include "server/content/content.h"
#include "server/content/storage.h"
#include "server/net/allowances.h"
#include "server/net/http.h"
#include "server/net/routes.h"
#include "server/net/sockets.h"
#include "server/net/turns.h"
#include "server/store/copies.h"
#include "server/store/daily_copy.h"
#include "server/store/store.h"
#include "server/trusted_clock.h"

namespace Server {

struct Settings {
  std::string folder;            // of its store
  int port = 0, socketPort = 0;  // for requests and live connections; 0 takes a free one
  Keys keys;
  Providers providers;                // beside the game's own accounts
  std::string address = "127.0.0.1";  // to listen on
  /// Sets a damaged store aside and begins a new one, into which the phones bring what they have: where there is nobody
  /// who could mend it.
  bool replacesDamaged = false;
};

/// The game backend, in threads of its own: accounts, profiles and all that players share. Made on the main thread.
class Backend {
public:
  explicit Backend(Settings settings);
  ~Backend() { Kill(); }

  /// False when somebody else has its port. Whatever was ever confirmed is there, and the ports stay the same.
  /// Throws when its store is damaged.
  bool Start();
  // The same in two steps, of which the second takes time, on any thread. Whoever asks in between waits, also when it
  // has thrown and has to be tried again.
  bool FindPorts();
  void Open();
  /// "127.0.0.1:18080"
  std::string Address() const { return settings.address + ":" + std::to_string(settings.port); }
  int SocketPort() const { return settings.socketPort; }
  bool IsRunning() const { return isRunning; }

  // For tests and developers; players have no way to them.

  /// As if the power went: requests under way get no answer.
  void Kill();
  void SetFaults(const Faults& faults);
  const Faults& GetFaults() const { return faults; }
  void DeliverBelated() { http->DeliverBelated(); }
  /// Gets every reply before it leaves, on the thread of its request, one at a time.
  void SetTamperer(std::function<void(const Request&, Reply&)> tamperer);
  /// Works on the store as a request of that player would, and throws what the work throws.
  void ActAs(int64_t player, const std::function<void(Call&)>& work);
  /// Tokens run out, seasons end.
  void PassTime(TimeSpan span) { clock.Pass(span); }
  /// No time passes; the machine's clock is put elsewhere.
  void TurnClock(TimeSpan span) { clock.Turn(span); }

  // To the devices of a player, or of everybody for player 0; each gives how many heard it.
  int Send(int64_t player, std::string_view packet, const Value& payload);
  int GiveResources(int64_t player, const std::vector<GameResource>& resources);
  int ShowMessage(int64_t player, const std::string& text, bool forcesQuit = false);
  int ReloadRemoteValues();
  /// As if the player had signed in there.
  int TellOfAnotherDevice(int64_t player);
  int ChangeProfile(int64_t player, const std::function<void(VnUserProfile&)>& change);
  int CountSockets();
  /// Waits on the player's notice board.
  void LeaveNotice(int64_t player, const NoticeBoardViewModel& notice);

private:
  /// That of the game, or of content tools where only they may ask.
  bool KnowsKey(const Request& request, const Route* route) const;
  Reply Answer(const Request& request);
  std::string WhoAsks(const Route& route, const Request& request);
  std::string CarryOut(const Route& route, const Request& request, const std::string& part);
  std::string CarryOutNow(const Route& route, const Request& request, const std::string& part, const Work& work);
  void Hold(const std::string& client);
  void Report(const std::string& doing, const std::exception& error);
  Call NewCall(Database& data);
  bool TakePorts(int port, int socketPort);
  void Begin(const std::string& path);
  void End();
  void StopWork();
  void Run();
  void ContinueJobs();
  int OnStore(const std::function<int(Database&)>& work);

  Settings settings;
  Content content;
  Storage storage;
  RandomSource random;
  Allowances allowances;
  Turns turns;
  TrustedClock clock;
  Faults faults;
  std::mutex tampering;
  std::function<void(const Request&, Reply&)> tamper;
  std::unique_ptr<FolderInUse> inUse;
  std::unique_ptr<Store> store;
  std::unique_ptr<DailyCopy> copy;
  std::mutex visiting;
  std::unordered_map<std::string, std::string> visitors;  // players by their tokens
  std::chrono::steady_clock::time_point nextJob;
  std::unique_ptr<Sockets> sockets;
  std::unique_ptr<Http> http;
  std::atomic<bool> isRunning = false;
  std::atomic<bool> isFull = false;  // the disk, as far as was told
  std::thread thread;
};

}  // namespace Server
