#pragma once
#include "engine/assets/asset.h"
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Engine {
class Button;
class Label;
class Panel;
}  // namespace Engine

namespace Varnholt {

class GearItemUI;
class GearSubEffectDatabase;
class InforGearBuff;
class PopupInfoGearSet;
struct GearData;

/// What a piece of gear is and gives, and the set that it belongs to.
class GearDetailInfo : public Component {
public:
  /// Whose details are open; -1 for nobody.
  static int CurHeroId();

  /// Compared with `comparingTarget`, if there is one, until the gear changes.
  void LoadDataGear(std::shared_ptr<GearData> gear, const GearData* comparingTarget);

  void OnStart() override;
  void OnFrame() override;

private:
  void LoadDataUpGrade(const GearData* comparingTarget);
  void FillGearSetData();
  /// Of the piece, or who may put it on next; -1 for nobody.
  int Wearer() const;
  void SetGearSetData(GearItemUI& slotUi, GearType slot);
  Task<> LoadSetInfo(bool isComplete);
  void OnChange() { isOld = true; }

  Ref<Node> content;
  Ref<GearItemUI> gearUI;
  Ref<Panel> bgNameGear;
  Ref<Label> txtNameGear, txtDescriptionGear, txtRarity, txtLevel;
  Ref<InforGearBuff> txtMainBuff;
  Map<GameRarity, Ref<InforGearBuff>> rarityBuffs;
  Ref<Node> gearSetContainer;
  Map<GearType, Ref<GearItemUI>> setPieces;
  Ref<Label> txtSetOwnedCount, txtSetInfo;
  Ref<Button> btnDetailSet;
  Ref<PopupInfoGearSet> popupInfoGearSet;
  AssetId<GearSubEffectDatabase> gearSubEffectDatabase;
  FIELDS(GearDetailInfo, content, gearUI, bgNameGear, txtNameGear, txtDescriptionGear, txtRarity, txtLevel, txtMainBuff,
         rarityBuffs, gearSetContainer, setPieces, txtSetOwnedCount, txtSetInfo, btnDetailSet, popupInfoGearSet,
         gearSubEffectDatabase)

  std::shared_ptr<GearData> data;
  bool isOld = false;
};

}  // namespace Varnholt
