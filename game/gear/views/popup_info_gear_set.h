#pragma once
#include "engine/assets/asset.h"
#include "game/core/popups/base_popup.h"
#include "game/data/shared_types.h"

namespace Engine {
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

class GearItemUI;
class GearSubEffectDatabase;
struct GearData;

/// The set that a piece of gear belongs to: which pieces its wearer has on, how many of each the player owns, and what
/// all four do together.
class PopupInfoGearSet : public BasePopup {
public:
  /// What the set does is told for that hero; -1 for any.
  void Show(const GearData& gear, int heroId);
  void OnStart() override;

private:
  void SetGearSetData(const GearData& gear, GearType slot);
  Task<> LoadEffect(int gearSetId, int heroId, bool isComplete);
  void OpenStore();

  Map<GearType, Ref<GearItemUI>> pieces;
  Map<GearType, Ref<Label>> txtOwnedCounts;
  Ref<Label> txtSetInfo, txtNameSet, txtRaritySet;
  Ref<Panel> bgNameSet;
  Ref<Button> btnStore;
  AssetId<GearSubEffectDatabase> gearSubEffectDatabase;
  FIELDS(PopupInfoGearSet, pieces, txtOwnedCounts, txtSetInfo, txtNameSet, txtRaritySet, bgNameSet, btnStore,
         gearSubEffectDatabase)

  int shownSetId = 0;
};

}  // namespace Varnholt
