#pragma once
#include "game/core/popups/base_popup.h"
#include "game/data/gear/gear_data.h"

namespace Engine {
class Label;
}

namespace Varnholt {

class BtnOnOffStatus;
class GearDetailInfo;
class HeroUpgradeButton;

/// All about one piece of gear, and what can be done with it: raise it, wear it, scrap it. It closes when that is gone.
class PopupGearDetail : public BasePopup {
public:
  /// Compared with `comparingTarget`, if there is one.
  void LoadDataGear(const std::shared_ptr<GearData>& gear, const std::shared_ptr<GearData>& comparingTarget = nullptr);
  void LevelUp();
  /// Up to so many levels at once.
  void QuickLevelUp(int countLevelUp);

  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  void ShowUpgradeButtons();
  void UpdateLevelUpButton();
  void UpdateBottomButtons();
  Task<> LoadScrollIcon();
  bool RaiseGear(int levels, const std::string& event);
  void OnChange() { isOld = true; }

  // What the buttons below do. The gear goes with the popup, so they take it along.
  void Equip();
  void Unequip();
  void Change();
  void Scrap();
  void OpenBlacksmith();
  /// The hero whose details are open wears it from now on.
  void Wear(const std::shared_ptr<GearData>& gear, int heroId);

  Ref<GearDetailInfo> gearDetailInfo;
  Ref<HeroUpgradeButton> btnLevelUp;
  Ref<BtnOnOffStatus> btnQuickUpgrade;
  std::vector<Ref<Label>> txtQuickLevelUps;
  Ref<Node> levelUpGroup, levelmaxGroup;
  Ref<Node> groupEquip;
  Ref<Button> btnEquipGear, btnUnequipGear, btnChange, btnScrap, btnBlacksmith;
  FIELDS(PopupGearDetail, gearDetailInfo, btnLevelUp, btnQuickUpgrade, txtQuickLevelUps, levelUpGroup, levelmaxGroup,
         groupEquip, btnEquipGear, btnUnequipGear, btnChange, btnScrap, btnBlacksmith)

  std::shared_ptr<GearData> data;
  bool isOld = false;
};

}  // namespace Varnholt
