/// A campaign with chapters of as many stages as a test names, and a signed-in player.
#pragma once
#include "game/backend/qov_app.h"
#include "game/data/service_container.h"
#include "game/pve/campaign_data.h"
#include "tests/engine/test_loop.h"

namespace Varnholt {

// Builds everything in its constructor: the chapters are parsed, the campaign is handed to a new
// ServiceContainer, and the app gets an empty profile. The app is a singleton, so its profile and
// signed-in flag are changed for whoever uses it afterwards.
class TestCampaign {
public:
  explicit TestCampaign(std::initializer_list<int> stages) {
    std::vector<GameRPGLevelDto> chapters;
    for (int count : stages) {
      GameRPGLevelDto& chapter = chapters.emplace_back();
      // Read after the chapter was added, so levels count from 1.
      chapter.level = int(chapters.size());
      chapter.routes.emplace_back().rounds.resize(count);
    }
    campaign->ParseData(std::move(chapters));
    campaign->OnLoadData();
    NewNode("services")->Add<ServiceContainer>()->campaignData = campaign;
    Qov::QovApp& app = Qov::QovApp::Instance();
    app.profile = std::make_shared<VnUserProfile>();
    app.isLoggedIn = true;
  }
  VnUserProfile& Profile() { return *Qov::QovApp::Instance().profile; }

private:
  Ref<CampaignData> campaign = NewAsset<CampaignData>();
};

}  // namespace Varnholt
