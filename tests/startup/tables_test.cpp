#include "engine/assets/text_asset.h"
#include "game/data/cache_game_configs.h"
#include "game/data/hero_collection_db.h"
#include "game/data/service_container.h"
#include "game/pve/campaign_data.h"
#include "game/startup/data_loader.h"
#include "tests/engine/test_loop.h"

using namespace Varnholt;

TEST_CASE("the tables that come with the game fill the caches") {
  TestLoop loop;
  Node* root = NewNode("root");
  root->Add<HeroCollectionDB>();
  root->Add<ServiceContainer>()->campaignData = NewAsset<CampaignData>();
  for (const char* table : {"characters", "hero_upgrade", "generals", "gears", "campaigns"})
    DataLoader::HandleConfig(table, GetAsset<TextAsset>(table).text);

  CacheGameConfigs& tables = CacheGameConfigs::Get();
  CHECK(tables.FindCharacter(1)->name == "Arthur");
  CHECK(tables.FindCharacter(13)->skills.size() == 4);
  CHECK(tables.GetHeroRarityLimitUpgradeConfig(GameRarity::Common).maxLevel == 120);
  CHECK(tables.GetUpgradeLevelConfig(500).level == 120);
  CHECK(tables.gearConfigs.levelUpConfigs.size() == 120);
  CHECK(RpgIndex::LoadIndex(28, 4).index == 144);
}
