#pragma once
#include "game/data/game_resource.h"
#include "game/gear/blacksmith/blacksmith_tab.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class GearScrapData;
class ItemScrapUI;

/// Where gear becomes shards and scrolls. The player picks it, and sees all that it brings before it goes.
class ShowScrapGear : public FastSingleton<ShowScrapGear, BlacksmithTab> {
public:
  void OnClickScrollViewGearItem(const std::shared_ptr<GearData>& gear);
  /// What these bring is shown, and paid once they are scrapped.
  void ShowScrap(GearList data);
  void Close();

  void OnWake() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  std::vector<GameResource> ReturnsOf(const GearData& gear) const;
  void Pick(const std::shared_ptr<GearData>& gear);
  void SetPicks(GearList picks);
  void SelectAll();
  void DeselectAll();
  void Scrap();
  Task<> ShowFlights(std::vector<GameResource> returns);

  Ref<Varnholt::GearScrapData> gearScrapData;
  Ref<Node> parentListShard, hint;  // the latter while nothing is picked
  Ref<ItemScrapUI> itemScrapUI;     // a template
  Ref<Button> btnScrap, btnSelectAll, btnDeselectAll;
  FIELDS(ShowScrapGear, gearScrapData, parentListShard, hint, itemScrapUI, btnScrap, btnSelectAll, btnDeselectAll)

  GearList gearData;
  std::vector<GameResource> resources;
  std::vector<Ref<ItemScrapUI>> entries;  // some of them hidden, for the next time
  bool isOld = true;
};

}  // namespace Varnholt
