/*
 * Drives NetClient against a real UDP host in the same process: connecting, pinging, reconnecting,
 * being refused, and acting on what the backend pushes. NetTest turns both ends by hand, the
 * client with loop.Frame and the host with Poll, so a wait has to do both. PushTest adds the
 * managers and a loaded profile; its cases push a message, wait until it has been handled, and
 * then look at the game's state.
 */
#include "game/backend/live/net_client.h"

#include <thread>

#include "engine/assets/text_asset.h"
#include "engine/files/preferences.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/label.h"
#include "game/backend/backend_settings.h"
#include "game/backend/remote_values/remote_config_sdk.h"
#include "game/core/popups/notification_controller.h"
#include "game/core/scenes/addressable_scene_manager.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/economy/chest_data_manager.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"
#include "game/startup/authentication_manager.h"
#include "game/startup/data_loader.h"
#include "tests/data/tables/test_campaign.h"
#include "tests/drivers/damager.h"
#include "tests/drivers/pushes.h"
#include "tests/engine/data_folder.h"

using namespace Qov;

namespace {

const char *const mine = "0b5c3f3e-7c8a-4f0e-9d59-3b1f2c6a7e10", *const other = "11111111-7c8a-4f0e-9d59-3b1f2c6a7e10";

/// The other end: writes down what it hears.
struct TestSocket : UdpListener {
  TestSocket() { host.Listen(0); }
  // Reads the greeting in the order in which the client must write it: key word, player as 64
  // bits, session id as text. Only the key word decides, but a refused greeting is written down
  // too, so that a test can see every attempt.
  bool Accepts(UdpPeer&, MessageReader data) override {
    const std::string word = data.GetText();
    const int64_t player = data.GetInt64();
    heard += word + " " + std::to_string(player) + " " + data.GetText() + "; ";
    return word == "word of the game";
  }
  void OnConnected(UdpPeer& one) override { peer = &one; }
  void OnDisconnected(UdpPeer&, DisconnectReason) override { peer = nullptr; }
  void OnMessage(UdpPeer&, MessageReader message) override {
    // The two texts are read in separate statements because C++ leaves open which operand of a +
    // is evaluated first, and they must come out in the order sent.
    heard += message.GetText();
    heard += message.GetText() + "; ";
  }

  std::string heard;
  UdpHost host{*this};
  // Null while nobody is connected. Send dereferences it, so Connect has to come first.
  UdpPeer* peer = nullptr;
};

struct NetTest {
  NetTest() {
    // The word that Accepts asks for. It has to be set before a client connects.
    BackendSettings::Get().socketKeyWord = "word of the game";
    TextForm<Guid>::FromText(campaign.app.sessionId, mine);
    loop.Frame();
  }
  void Connect() {
    client.Connect("127.0.0.1", socket.host.Port(), 7);
    // Both ends must know of the connection, and they don't learn of it at the same moment: Send
    // needs the host's peer, the tests need the client's status.
    WaitFor([this] { return socket.peer && client.Status() == SocketConnectionStatus::Connected; });
  }
  void WaitFor(const std::function<bool()>& holds) {
    // A round takes at least a millisecond of real time, in which packets can arrive, but only
    // 0.0001 seconds of game time. Even all 30,000 rounds come to just 3 seconds on the game's
    // clock, so a short wait hardly moves the timers of pings and reconnects.
    for (int i = 0; i < 30'000 && !holds(); ++i) {
      Time::SetFixedFrame(1e-4f);
      loop.Frame();
      socket.host.Poll();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // The usual step is put back before the check, since a failing REQUIRE leaves the function by
    // an exception.
    Time::SetFixedFrame(Time::step);
    REQUIRE(holds());
  }
  void Send(const char* id, const std::string& payload) {
    MessageWriter message;
    message.PutText(id);
    message.PutText(payload);
    socket.host.Send(*socket.peer, message);
  }
  /// Comes back when it has been heard.
  void Push(const char* id, const std::string& payload) {
    // The marker goes out after the payload, so once it has come, the payload has had its turn.
    // This relies on messages arriving in the order sent.
    Varnholt::LastPacket last;
    Send(id, payload);
    Send(last.id, "");
    WaitFor([&] { return last.hasCome.load(); });
  }

  // The order matters: the folder is there before the loop and the campaign and outlives them, and
  // the client is asked for last.
  DataFolder folder;
  TestLoop loop;
  TestCampaign campaign{1};
  TestSocket socket;
  NetClient& client = *NetClient::InstanceSafe();
};

struct PushTest : NetTest {
  PushTest() {
    Copy(GetAsset<Node>("core/managers"));
    ServiceContainer::instance->embedShopConfigs = &GetAsset<TextAsset>("shop");
    AuthenticationManager::Instance()->LoadPlayerProfile(AuthenticationManager::DEFAULT_USER_ID, campaign.app.profile);
    // Comes last, so that no push can arrive before the managers and the profile are there.
    Connect();
  }
  /// What the message box says; empty without one.
  std::string Shown() const {
    Node* message = NotificationController::instance->IsShowing() ? FindNode("Message") : nullptr;
    return message ? message->GetInChildren<Label>()->Text() : "";
  }
};

}  // namespace

TEST_CASE_FIXTURE(NetTest, "a connection tells who plays, says that it lives, and comes back when it is lost") {
  Connect();
  CHECK(socket.heard == std::string("word of the game 7 ") + mine + "; ");
  socket.heard = "";
  // No ping may have come by now, or the exact comparison below would fail. The 0.2 seconds after
  // it cross the two-second mark.
  loop.Pass(1.9f);
  client.SendMessage2Server("hello", " there");
  WaitFor([&] { return !socket.heard.empty(); });
  CHECK(socket.heard == "hello there; ");
  loop.Pass(0.2f);
  WaitFor([&] { return socket.heard.ends_with("ping; "); });

  socket.host.DisconnectAll();
  WaitFor([&] { return client.Status() == SocketConnectionStatus::LostConnected; });
  // There is no connection to carry this; the call must simply return and not hinder the
  // reconnect, which comes without another Connect.
  client.SendMessage2Server("nobody hears", "");
  loop.Pass(3.1f);
  WaitFor([&] { return client.Status() == SocketConnectionStatus::Connected; });

  Connect();  // anew, while the old one still ends
  loop.Pass(10);
  CHECK(client.Status() == SocketConnectionStatus::Connected);
  // Unlike a lost connection, one that the client ends itself stays ended: ten seconds are far
  // more than the reconnect above was given.
  client.DisconnectFromClient();
  loop.Pass(10);
  CHECK(client.Status() == SocketConnectionStatus::Disconnected);
}

TEST_CASE_FIXTURE(NetTest, "whoever is refused doesn't ask again") {
  BackendSettings::Get().socketKeyWord = "guessed";
  client.Connect("127.0.0.1", socket.host.Port(), 7);
  WaitFor([&] { return !socket.heard.empty(); });
  socket.heard = "";
  // Ten seconds in steps of 0.2. A second attempt would show in heard, because Accepts writes down
  // refused greetings as well.
  for (int i = 0; i < 50; ++i) loop.Pass(0.2f), socket.host.Poll();
  CHECK(socket.heard == "");
  CHECK(client.Status() == SocketConnectionStatus::Connecting);
}

TEST_CASE_FIXTURE(PushTest, "resources from the backend reach the wallet") {
  // The same currency twice in one message has to add up, 20 + 30 = 50; the second entry must not
  // replace the first.
  Push("add-resources", R"([{"itemCategory":0,"id":2,"amount":20},{"itemCategory":0,"id":2,"amount":30}])");
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Gem) == 50);
}

TEST_CASE_FIXTURE(PushTest, "what changed at the backend changes here") {
  Push("load-resource",
       R"({"PlayerHeros":[{"HeroId":12,"Level":3}],"PlayerCurrencies":[{"CurrencyId":1,"Amount":9}]})");
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType::Coin) == 9);
  CHECK(HeroCollectionManager::Instance()->IsUnlockedHero(12));
}

TEST_CASE_FIXTURE(PushTest, "the backend can have the tables fetched anew") {
  // The text is only a marker: an unknown action has to leave it alone, a reload must not.
  Preferences::SetText("LastFetchMetadata", "now");
  Push("call-action", R"({"Action":"dance"})");
  CHECK(Preferences::GetText("LastFetchMetadata") == "now");
  Push("call-action", R"({"Action":"reload-cloud-config"})");
  CHECK(Preferences::GetText("LastFetchMetadata") != "now");
}

TEST_CASE_FIXTURE(PushTest, "the player learns of another device with the same account") {
  // This is the session id that NetTest gave the app, so the message is about this very device and
  // must show nothing.
  Push("player-connect", std::string(R"({"SessionId":")") + mine + "\"}");
  CHECK(Shown() == "");
  Push("player-connect", std::string(R"({"SessionId":")") + other + "\"}");
  CHECK(Shown() == "Your account has been signed in on another device!");
}

TEST_CASE_FIXTURE(PushTest, "messages from the backend are shown; one of them signs the player out") {
  // Signing out leads to this scene, so one of that name has to exist; it may be empty.
  DefineScene("InitialScene", [](Node&) {});
  Push("show-message", R"({"Message":"Welcome!"})");
  CHECK(Shown() == "Welcome!");
  FindNode("Yes")->Get<Button>()->Click();
  CHECK(campaign.app.isLoggedIn);
  loop.Pass(0.5f);  // a tap right after an answer counts for no box
  // The keys are in lower case here and capitalised above, and both must be understood. The
  // sign-out waits until the box has been answered.
  Push("show-message", R"({"message":"Bye!","action":"force-quit"})");
  CHECK(campaign.app.isLoggedIn);
  FindNode("Yes")->Get<Button>()->Click();
  CHECK(!campaign.app.isLoggedIn);
  CHECK(client.Status() == SocketConnectionStatus::Disconnected);
  loop.Pass(0.5f);
  CHECK(AddressableSceneManager::IsSceneLoaded("InitialScene"));
}

TEST_CASE_FIXTURE(PushTest, "three thousand damaged messages do no harm") {
  const std::pair<const char*, const char*> whole[] = {
      {"add-resources", R"([{"itemCategory":0,"id":2,"amount":20},{"itemCategory":1,"id":3,"amount":1}])"},
      {"load-resource", R"({"CharacterGears":[{"Id":7,"GearId":11,"Level":2}],"PlayerHeros":[{"HeroId":12,"Level":3}],)"
                        R"("PlayerCurrencies":[{"CurrencyId":1,"Amount":9}]})"},
      {"player-connect", R"({"SessionId":"11111111-7c8a-4f0e-9d59-3b1f2c6a7e10"})"},
      {"show-message", R"({"Message":"Welcome!","Action":"force-quit","Data":{"a":"b"}})"},
      {"call-action", R"({"Action":"dance","Data":{}})"}};
  ExpectError("in a network listener");
  ExpectError("Could not load gear");
  DataLoader::HandleConfig("gears", GetAsset<TextAsset>("gears").text);
  Damager damager(1);
  for (int i = 0; i < 3000; ++i) {
    const auto [id, payload] = whole[i % 5];
    // Messages 0, 100, 200 and so on are pushed and waited for, which lets the client empty its
    // socket before the next ninety-nine.
    i % 100 ? Send(id, damager.To(payload)) : Push(id, damager.To(payload));  // no more than a socket holds
  }
  // An intact message must still get through. None of the whole messages above uses this id, so
  // the amount is exactly what this one brings.
  Push("add-resources", R"([{"itemCategory":0,"id":4242,"amount":5}])");
  CHECK(CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType(4242)) == 5);
  CHECK(!GearManager::Instance()->GetAllItemGear().empty());
  CHECK(campaign.app.isLoggedIn);
  // Whatever the damaged messages left in the profile must survive being saved and loaded without
  // a difference.
  const std::string profile = ToJson(campaign.Profile());
  CHECK(ToJson(FromJson<VnUserProfile>(profile)) == profile);
}
