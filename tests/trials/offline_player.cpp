/*
 * Sets up a player without a sign-in, in steps that build on each other. The tables are read
 * first, then a scratch profile gets its hero and team, and last the hero collection is loaded
 * from it.
 */
#include "tests/trials/offline_player.h"

#include "engine/assets/text_asset.h"
#include "game/backend/qov_app.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"
#include "game/startup/data_loader.h"

namespace Varnholt {

constexpr int firstHero = 1;
constexpr const char* tables[] = {"characters",  "hero_upgrade", "hero_upgrade_skill_levels", "generals", "gears",
                                  "game_assets", "buildings",    "building_upgrade_levels"};

void OfflinePlayer::OnWake() {
  for (const char* table : tables) DataLoader::HandleConfig(table, GetAsset<TextAsset>(table).text);
  Qov::QovApp& app = Qov::QovApp::Instance();
  // Must come before the unlocking, so that the hero goes into the scratch profile.
  app.UseScratchProfile();
  app.heroService.UnlockHero(firstHero, 1, GameRarity::Common);
  auto service = std::make_shared<HeroCollectionDataManagementService>();
  service->Setup(app.profile->heroes, {app.profile, &app.profile->team});
  service->SaveTeamData({firstHero});
  // The container and the collection share this one service, and so see the same heroes and team.
  ServiceContainer::instance->heroCollectionDataManagementService = service;
  auto collection = std::make_shared<UnlockedHeroCollectionData>();
  collection->managementService = service;
  // Loads through the service, which therefore has to be set, with its team saved, beforehand.
  collection->LoadLocal();
  HeroCollectionManager::Instance()->SetHeroCollectionData(collection);
}

}  // namespace Varnholt
