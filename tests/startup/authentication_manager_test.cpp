/*
 * Signs players in and out of a whole game with its own backend and compares what the device and
 * the backend hold afterwards. Progress is made on the device, so cases stop the backend, drop its
 * replies or restart the game at chosen moments, and then sign in again to see which state comes
 * back. Waiting for requests or scenes to finish before each comparison is part of the procedure,
 * as uploads run beside the game.
 */
#include "game/startup/authentication_manager.h"

#include <sys/stat.h>

#include "engine/files/device.h"
#include "engine/files/preferences.h"
#include "game/backend/live/net_client.h"
#include "game/core/events/game_event_manager.h"
#include "game/core/popups/loading_fx.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/time/world_time_api.h"
#include "game/data/const_string.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/saves/core_data.h"
#include "game/data/saves/player_prefs_data.h"
#include "game/economy/currency_manager.h"
#include "game/economy/shop/shop_data_manager.h"
#include "game/pve/pve_data_manager.h"
#include "game/pvp/data_league_manager.h"
#include "server/players/profile.h"
#include "tests/startup/played_game.h"

using namespace Varnholt;

TEST_CASE("whoever signs in finds everything as they left it, also after somebody else") {
  PlayedGame game;
  game.SignInAs("ada");
  CHECK(game.Held(CurrencyType::Stamina) == 30);
  CHECK(HeroCollectionManager::Instance()->MyHeroes().size() == 1);
  CHECK(game.App().profile->dailyRewardProfile.dayInit == game.App().profile->dayOpenApp);
  game.Run([] { return Qov::NetClient::instance->Status() == Qov::SocketConnectionStatus::Connected; });

  game.Earn(300);
  HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, 12, 1}});
  PlayerPrefsData::SetFtueStep("HeroManagement", 3);
  game.SignInAs("ben");  // in the same second
  // The tutorial steps belong to the player, not to the device: Ada's must not show here, nor
  // Ben's after her return.
  CHECK(PlayerPrefsData::GetFtueStep("HeroManagement") == 0);
  PlayerPrefsData::SetFtueStep("Relic", 1);
  CHECK(game.Held(CurrencyType::Coin) == 0);
  CHECK(HeroCollectionManager::Instance()->MyHeroes().size() == 1);
  game.Earn(5);
  CloseAll();  // the player quits

  game.Start();
  game.SignInAs("ada");
  CHECK(game.Held(CurrencyType::Coin) == 300);
  CHECK(HeroCollectionManager::Instance()->MyHeroes().size() == 2);
  CHECK(PlayerPrefsData::GetFtueStep("HeroManagement") == 3);
  CHECK(PlayerPrefsData::GetFtueStep("Relic") == 0);
  // Logging out has to set the time running again, or the sign-in scene would stand still.
  Time::SetScale(0);  // in a battle that is paused
  GameEventManager::Instance()->isNeedOpenShopTab = true;
  AuthenticationManager::Instance()->LogoutSameAccount();
  game.Run([&] { return game.signInScenes == 1; });
  CHECK(Time::Scale() == 1);
  CHECK(!GameEventManager::Instance()->isNeedOpenShopTab);
  // The id is still the one stored for the account, so this kind of logout doesn't forget the
  // player.
  CHECK(game.App().id == CoreData::Instance()->GetRemoteUserId());
  game.SignInAs("ben");
  CHECK(game.Held(CurrencyType::Coin) == 5);
}

TEST_CASE("a guest plays without a backend, and takes it all along into an account") {
  PlayedGame game;
  game.backend.Kill();
  // The result lists the progress of the sign-in. It is the same text that a sign-in with a
  // running backend gives below.
  CHECK(game.SignIn(LoginMethod::Guest) == "4 6 8 end in");
  CHECK(!LoadingFX::Instance()->IsLoading());
  CHECK(game.Held(CurrencyType::Stamina) == 30);
  CHECK(!ShopDataManager::Instance()->Packs().AllPacks().empty());
  CHECK(DataLeagueManager::Instance()->GetCurrentPlayerTableLeague().star == 50);
  // A guest's game doesn't even begin to connect.
  CHECK(Qov::NetClient::instance->Status() == Qov::SocketConnectionStatus::Initializing);
  CHECK(!CoreData::Instance()->globalData.IsRequireLogin());

  game.Earn(70);
  PlayerPrefsData::SetFtueStep("HeroManagement", 1);
  game.backend.Start();
  // Registering turns the guest into an account. Coins and tutorial step come from the device, the
  // buildings from the backend.
  CHECK(game.Await(AuthenticationManager::Instance()->UniteRegister("Ada", LoginMethod::Local)));
  CHECK(game.App().nickName == "Ada");
  CHECK(!game.App().profile->buildings.empty());  // those of every new player
  CHECK(game.Held(CurrencyType::Coin) == 70);
  // The 50 stars that the guest had in the league.
  CHECK(game.Held(CurrencyType::LeaguePoint) == 50);
  CHECK(PlayerPrefsData::GetFtueStep("HeroManagement") == 1);
}

TEST_CASE("a sign-in that fails can be tried again") {
  PlayedGame game;
  game.SignInAs("ada");
  game.Start();
  game.backend.Kill();
  // The device already knows an account here, so without a backend the sign-in fails instead of
  // going on as for a guest.
  CHECK(game.SignIn() == "failed");
  game.backend.Start();
  CHECK(game.SignIn() == "4 6 8 end in");
}

TEST_CASE("where too many are new at once, a player waits and gets in") {
  PlayedGame game;
  std::atomic<int> refusals = 5;  // more than a request is repeated
  game.backend.SetTamperer([&](const Server::Request& request, Server::Reply& reply) {
    // The path is tested first, so other requests use up no refusal. Five logins are refused and
    // the sixth gets through.
    if (request.path.ends_with("/login") && refusals-- > 0) reply = {Qov::tooOften, ""};
  });
  CHECK(game.SignIn() == "4 6 8 end in");
}

TEST_CASE("resetting leaves nothing of the player on the device but how it looks and sounds") {
  PlayedGame game;
  game.SignInAs("ada");
  const std::string id = game.App().id, device = Device::Id();
  PlayerPrefsData::SetMusicSetting(false);
  PlayerPrefsData::SetQualitySetting(2);
  LocalizationManager::instance->LoadDictionary("German");
  Preferences::SetText("daily_event_x_count", "7");
  game.Earn(300);
  game.Await(AuthenticationManager::Instance()->LogoutResetAccount());
  // Late writes could bring files back, so they have to be done before the checks look for
  // leftovers.
  game.run->Pass(3);  // whatever still waited to be written
  Files::FinishBackground();
  CHECK(!game.App().LoadLocalProfile(id));
  CHECK(game.App().id == CoreData::Instance()->GetRemoteUserId());
  CHECK(!PlayerPrefsData::GetMusicSetting());
  // Still at its default, as only the music was turned off.
  CHECK(PlayerPrefsData::GetSoundSetting());
  CHECK(PlayerPrefsData::GetQualitySetting() == 2);
  CHECK(Preferences::GetText(ConstString::PLAYERPREFS_LANGUAGE, "") == "German");
  CHECK(!Preferences::Has("daily_event_x_count"));
  CHECK(!CoreData::Instance()->globalData.IsRequireLogin());
  CHECK(game.signInScenes == 1);
  struct stat idFile{};  // the device is still the same, and only its owner knows which
  REQUIRE(Files::Read(Device::Folder() + "/device_id") == device);
  ::stat((Device::Folder() + "/device_id").c_str(), &idFile);
  // The mask covers the rights of group and others: 0600 leaves 0, while 0644 would leave 044.
  CHECK((idFile.st_mode & 077) == 0);

  game.SignInAs("ada");
  CHECK(game.Held(CurrencyType::Coin) == 300);  // it reached the backend before
}

TEST_CASE("nothing is reset before the backend has all of the player's progress") {
  PlayedGame game;
  game.SignInAs("ada");
  game.backend.Kill();
  // Earned after the backend stopped, so these coins exist only on the device and a reset would
  // destroy them.
  game.Earn(300);
  CHECK_FALSE(game.Await(AuthenticationManager::Instance()->LogoutResetAccount()));
  CHECK(game.signInScenes == 0);
  CHECK(game.Held(CurrencyType::Coin) == 300);
  game.backend.Start();
  CHECK(game.Await(AuthenticationManager::Instance()->LogoutResetAccount()));
  game.Run([&] { return game.signInScenes == 1; });
  game.SignInAs("ada");
  // The device was reset, so the coins can only come from the backend, which means they were
  // uploaded first.
  CHECK(game.Held(CurrencyType::Coin) == 300);
}

TEST_CASE("a gift from the backend counts once, whether an upload that crosses it has arrived or not") {
  for (bool hasArrived : {true, false}) {
    CAPTURE(hasArrived);
    PlayedGame game;
    game.SignInAs("ada");
    game.Run([] { return Qov::NetClient::instance->Status() == Qov::SocketConnectionStatus::Connected; });
    game.Earn(100);
    // Either the request gets through and only its reply is lost, or the request itself is
    // dropped. To the game both look alike.
    game.backend.SetFaults({.dropped = hasArrived ? 0.0 : 1, .lost = 1});
    game.App().SyncChangedTag();
    // Waits for the upload to begin and then to end; the second wait alone could be met before
    // anything was sent.
    game.Run([] { return RequestsUnderWay() > 0; });
    game.Run([] { return RequestsUnderWay() == 0; });
    game.backend.SetFaults({});
    game.backend.ChangeProfile(std::stoll(game.App().id), [](VnUserProfile& profile) {
      // The sum at the backend is 150 if the upload arrived and 50 if not. The game has to reach
      // 150 from both.
      Server::FindOrAdd(profile.currencies, {{}, int(CurrencyType::Coin), 0}).amount += 50;
    });
    // Stops at any change, so a wrong sum such as 200 or 50 is caught by the check and not waited
    // away.
    game.Run([&] { return game.Held(CurrencyType::Coin) != 100; });
    CHECK(game.Held(CurrencyType::Coin) == 150);
    // The next sign-in reads the backend's state, so everything has to be uploaded before it.
    game.Run([&] { return game.App().UploadsUnderWay() == 0; });
    game.SignInAs("ada");
    CHECK(game.Held(CurrencyType::Coin) == 150);
  }
}

TEST_CASE("a registration whose profile doesn't come has failed") {
  PlayedGame game;
  AuthenticationManager& manager = *AuthenticationManager::Instance();
  // Cuts the backend off just after the login was verified, so the account is accepted but its
  // profile can't be fetched.
  manager.onUserLoginVerifySuccess.Add(&manager, [&](const std::string&) { game.backend.SetFaults({.dropped = 1}); });
  CHECK(!game.Await(manager.UniteRegister("Ada", LoginMethod::Local)));
  game.Run([&] { return game.signInScenes == 1; });
  game.run->Frame(2);
}

TEST_CASE("whoever has won a chapter is past the first battle, even if the backend never heard of its end") {
  PlayedGame game;
  game.SignInAs("ada");
  CHECK(!CoreData::Instance()->globalData.IsPassFTUE());
  // Reaching chapter 1 means that chapter 0 was won. The next sign-in has to conclude from this
  // that the first battle is over, and correct both flags.
  game.App().profile->UpdateRpg(1, 0);
  game.SignInAs("ada");
  CHECK(CoreData::Instance()->globalData.IsPassFTUE());
  CHECK(game.App().extendPlayerProfile.isCompletedFtue);
}
