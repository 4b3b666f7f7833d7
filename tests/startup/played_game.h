#pragma once
#include "engine/assets/text_asset.h"
#include "game/core/time/player_day.h"
#include "game/core/time/world_time_api.h"
#include "game/data/saves/core_data.h"
#include "game/economy/currency_manager.h"
#include "game/startup/authentication_manager.h"
#include "game/startup/data_loader.h"
#include "tests/backend/played_device.h"

namespace Varnholt {

/// The whole game but for its screens.
struct PlayedGame : Qov::PlayedDevice {
  PlayedGame() { Start(); }
  /// The run before quits.
  void Start() {
    StartAnew();
    Begin();
  }
  /// The run before is killed: it writes and sends nothing more. What is on the network still arrives. The next one may
  /// be on another device, whose data folder that is.
  void KillAndStart(const std::string& dataFolder = Files::Persistent()) {
    Map<std::string, std::string> files;
    Files::FinishBackground();
    for (const Files::Entry& entry : Files::List(Files::Persistent()))
      if (const std::string path = Files::Persistent() + "/" + entry.name; entry.name.find("profile_") != path.npos)
        files[path] = Files::Read(path).value();
    App().isLoggedIn = false;
    StartAnew();
    Files::FinishBackground();
    for (const auto& [path, bytes] : files) Files::Write(path, bytes);
    Files::SetPersistent(dataFolder);
    Files::MakeFolder(dataFolder);
    Begin();
  }
  void Begin() {
    DefineScene("InitialScene", [this](Node&) { ++signInScenes; });
    Copy(GetAsset<Node>("core/managers"));
    for (const char* table : {"generals", "gears"})  // in the game, the loading screen brings them
      DataLoader::HandleConfig(table, GetAsset<TextAsset>(table).text);
    run->Frame();
  }
  /// What the screens were told meanwhile. Before each frame it may be cut off.
  std::string SignIn(LoginMethod method = LoginMethod::Local, const std::function<bool()>& isCutOff = nullptr) {
    std::string told;
    Node* screen = NewNode("screen");
    AuthenticationManager::onAuthenticationStatusChanged.Add(
        screen, [&](const std::string&, float done) { told += std::to_string(int(done * 10)) + " "; });
    AuthenticationManager::onAuthenticationFinishStatusChanged.Add(
        screen, [&](const std::string&, float, std::function<void()> end) {
          told += "end ";
          end();
        });
    AuthenticationManager::onAuthenticationStatusSuccess.Add(screen, [&] { told += "in"; });
    AuthenticationManager::onAuthenticationFailed.Add(screen, [&] { told += "failed"; });
    auto signIn = AuthenticationManager::Instance()->UniteLogin(method, false);
    Run([&] { return signIn.IsDone() || (isCutOff && isCutOff()); });
    DestroyNow(screen);
    return told;
  }
  void SignInAs(const char* localId) {
    CoreData::Instance()->SetLocalUserId(localId);
    CHECK(SignIn() == "4 6 8 end in");
    Run([&] { return WorldTimeAPI::IsKnown() && App().profile->dayOpenApp == PlayerDay::Today(); });
  }
  int Held(CurrencyType type) { return CurrencyManager::Instance()->GetCurrencyAmount(type); }
  void Earn(int coins) { CurrencyManager::Instance()->AddCurrency(CurrencyType::Coin, coins, "", ""); }

  int signInScenes = 0;  // how often the player was led there
};

}  // namespace Varnholt
