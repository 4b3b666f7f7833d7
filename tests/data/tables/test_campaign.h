/// A signed-in player, and a campaign with chapters of as many stages as a test names.
#pragma once
#include "game/backend/qov_app.h"
#include "game/data/service_container.h"
#include "game/pve/campaign_data.h"
#include "tests/engine/test_loop.h"

namespace Varnholt {

class TestCampaign {
public:
  explicit TestCampaign(std::initializer_list<int> stages) {
    std::vector<GameRPGLevelDto> chapters;
    for (int count : stages) {
      GameRPGLevelDto& chapter = chapters.emplace_back();
      chapter.level = int(chapters.size());
      chapter.routes.emplace_back().rounds.resize(count);
    }
    CampaignData& campaign = *NewNode("services")->Add<ServiceContainer>()->campaignData;
    campaign.ParseData(std::move(chapters));
    campaign.OnLoadData();
    app.profile = std::make_shared<VnUserProfile>();
    app.isLoggedIn = true;
  }
  Qov::QovApp& app = Qov::QovApp::Instance();
  VnUserProfile& Profile() { return *app.profile; }
};

}  // namespace Varnholt
