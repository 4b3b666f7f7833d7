/*
 * Puts teams on the three pedestals of the shop and counts what stands there. Show() has to save
 * the team before Init(), which fills the pedestals from it. The models arrive only later, so the
 * test lets a second pass before it looks at Shown(). It uses one showcase throughout, so a later
 * result also depends on the earlier team being cleared away.
 */
#include "engine/graphics/outline_renderer.h"
#include "engine/ui/canvas.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/heroes/hero_data_manager.h"
#include "game/data/service_container.h"
#include "game/hero_management/showcases/hero_shop_anim_controller.h"
#include "tests/home/at_home.h"

using namespace Varnholt;

namespace {

/// Three heroes, and the pedestals of the shop on a screen of their own.
struct OnPedestals : StartedGame {
  Ref<HeroShopAnimController> showcase;

  OnPedestals() {
    for (int id : {2, 3}) HeroCollectionManager::Instance()->AddHero({{ItemCategory::Character, id}});
    Node* screen = NewNode("screen");
    screen->Add<Canvas>();
    showcase = Copy(GetAsset<Node>("economy/shop/shop_showcase"), screen)->Get<HeroShopAnimController>();
  }
  void Show(const std::vector<std::optional<int>>& team) {
    ServiceContainer::instance->heroCollectionDataManagementService->SaveTeamData(team);
    showcase->Init();
    showcase->AddOutlineRenderers();
  }
  /// On each pedestal, from left to right.
  std::vector<size_t> Shown() const {
    // A count of 1 is a hero in place and 0 an empty pedestal; 2 would mean that somebody from the
    // team before was left behind.
    std::vector<size_t> heroes;
    for (const char* place : {"LeftPedestal", "MiddlePedestal", "RightPedestal"})
      heroes.push_back(FindNode(place)->Children().size());
    return heroes;
  }
  bool AreOutlined() const { return !FindNode("Chest")->GetInChildren<Renderer>()->Outline(); }
};

using Stand = std::vector<size_t>;

}  // namespace

TEST_CASE("each of the team stands on a pedestal of their own, whoever left or can't be shown") {
  DataFolder device;
  OnPedestals game;
  game.Show({1, std::nullopt, 2});
  game.Pass(1);
  CHECK(game.Shown() == Stand{1, 0, 1});
  CHECK(game.AreOutlined());

  game.Show({1, 2, 3});
  // His model is still loading here. When the load ends, it must not put him on the pedestal after
  // all.
  game.showcase->DestroyHero(0);  // before he has come
  game.Pass(1);
  CHECK(game.Shown() == Stand{0, 1, 1});

  GetAsset<HeroDataManager>("heroes").entries[1].heroManagementRef = AssetId<Node>("heroes/nobody");
  // One failed load reports both messages, so they are announced before Show() starts it.
  for (const char* fault : {"heroes/nobody", "loading the model of a hero"}) ExpectError(fault);
  game.Show({1, 2, 3});
  game.Pass(1);
  CHECK(game.Shown() == Stand{1, 0, 1});
  CHECK(game.AreOutlined());
}
