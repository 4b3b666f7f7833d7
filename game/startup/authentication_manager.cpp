#include "game/startup/authentication_manager.h"

#include "game/backend/net_client.h"
#include "game/backend/qov_app.h"
#include "game/core/addressable_scene_manager.h"
#include "game/core/cache_helper.h"
#include "game/core/core_analytic.h"
#include "game/data/core_data.h"
#include "game/data/hero_collection_manager.h"
#include "game/data/hero_collection_service.h"
#include "game/data/map_data_management_service.h"
#include "game/data/service_container.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"

namespace Varnholt {

Task<> AuthenticationManager::AfterLogin(int64_t id, std::string localUserId, LoginMethod loginMethod, Guid sessionId,
                                         int ftueStep, bool) {
  Qov::QovApp& app = Qov::QovApp::Instance();
  app.sessionId = sessionId;
  CoreData::Instance()->MigrateRemoteData(loginMethod, std::to_string(id), localUserId, ftueStep);
  LoadPlayerProfile(app.profile);
  onUserLoginVerifySuccess(std::to_string(id));
  onAuthenticationStatusSuccess();
  co_return;
}

void AuthenticationManager::LoginLocally() {
  Qov::QovApp& app = Qov::QovApp::Instance();
  app.CreateDefaultProfile();
  app.isLoggedIn = true;  // else nothing that changes would be kept
  LoadPlayerProfile(app.profile);
}

void AuthenticationManager::LoadPlayerProfile(const std::shared_ptr<VnUserProfile>& profile) {
  auto map = std::make_shared<MapDataManagementService>();
  auto heroes = std::make_shared<HeroCollectionDataManagementService>();
  ServiceContainer::instance->mapService = map;
  map->Setup(profile);
  heroes->Setup(profile->heroes, {profile, &profile->team});
  CurrencyManager::Instance()->Setup(*profile);
  GearManager::Instance()->Setup(*profile);

  ServiceContainer::instance->heroCollectionDataManagementService = heroes;
  auto collection = std::make_shared<UnlockedHeroCollectionData>();
  collection->managementService = heroes;
  collection->LoadLocal();
  HeroCollectionManager::Instance()->SetHeroCollectionData(collection);
}

void AuthenticationManager::ReloadProfile(const Qov::RpcLoadResourceEvent& event) {
  Qov::QovApp& app = Qov::QovApp::Instance();
  app.MergeReloadData(event);
  CurrencyManager::Instance()->ReloadProfile(*app.profile);
  GearManager::Instance()->ReloadProfile(*app.profile);
  HeroCollectionManager::Instance()->ReloadProfile(*app.profile);
}

void AuthenticationManager::OnUserSignOut() {
  CacheHelper::Clear();
  Qov::QovApp::Instance().LogOut();
  if (Qov::NetClient::Instantiated()) Qov::NetClient::instance->DisconnectFromClient();
}

void AuthenticationManager::LogoutSameAccount() {
  OnUserSignOut();
  CoreAnalytic::SafeLogEvent(false, EventName::logout_done_another_device, {});
  AddressableSceneManager::LoadNewScene("InitialScene");
}

}  // namespace Varnholt
