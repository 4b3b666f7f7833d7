#pragma once
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

struct BuildingDataEntry;

/// A kind of building in the list: takes one out of storage when there is one, else sells the next, up to the most that
/// an island may have.
class BuildingCardUI : public Component {
public:
  /// `warning` says why one more could stand nowhere now.
  void Init(const BuildingDataEntry& kind, int built, int owned, const std::string& warning, Callback<> onChoose,
            Callback<> onShowBuildingDetails);

  void OnStart() override;

private:
  Task<> LoadIcon(const BuildingDataEntry& kind);
  void UpdateUI(int built, int owned);
  void OnChooseButtonClicked() { _onChoose(); }
  void OnDetailsButtonClicked();
  Task<> BuyBuilding();
  const BuildingDataEntry& Kind() const;

  Ref<ImageView> icon;
  Ref<Label> nameText, noteText, txtSpacePoint, partsText, warningText, numText, costText;
  Ref<Button> _chooseButton, buyButton, ownedButton, detailsButton;  // the first is the whole card
  Ref<Node> blockAll;
  FIELDS(BuildingCardUI, icon, nameText, noteText, txtSpacePoint, partsText, warningText, numText, costText,
         _chooseButton, buyButton, ownedButton, detailsButton, blockAll)

  int buildingId = 0;
  Callback<> _onChoose, _onShowBuildingDetails;
};

}  // namespace Varnholt
