#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/data/gear/gear_data.h"

namespace Engine {
class Button;
}

namespace Varnholt {

class GearItemUI;
class GearTabUI;
class LoadHeroGearEquip;

/// Dresses the hero of the detail screen: in the best that nobody else wears, in nothing, or in what was picked.
class HeroDresser : public Component {
public:
  void LoadHero(int heroId, bool isOwned);
  /// The hero wears the new ones at once; their pictures fly to the slots. `oldGears` are those that they replace.
  void ShowListGearsFlying(const GearList& newGears, const GearList& oldGears, Callback<> onComplete);
  /// For one of his slots.
  static bool IsBetterGearFree(int heroId);

  void OnStart() override;
  void OnLate() override;
  void OnDisable() override { EndFlights(); }

private:
  void HandleClickEquipBest();
  void HandleClickResetGear();
  void OnChangeGear() { isNoticeOld = true; }
  void CheckNoticeEquipBest();
  void ShowGearFlying(GearItemUI& picture, const std::shared_ptr<GearData>& gear);
  Vec3 PlaceInList(int uniqueId) const;
  /// What putting it on or, with a factor of -1, taking it off does to attack and health.
  void AddGear(CharacterStasConfig& change, const GearData& gear, float factor) const;
  void EndFlights();

  Ref<LoadHeroGearEquip> loadHeroGearEquip;
  Ref<Varnholt::GearTabUI> gearTabUI;
  Ref<Button> btnReset, btnEquipBest;
  Ref<Node> noticeEquipBest;
  std::vector<Ref<GearItemUI>> itemGearsFlying;  // one for each slot
  float itemFlyDuration = 1;                     // seconds
  Ease itemFlyEase = Ease::OutBack;
  FIELDS(HeroDresser, loadHeroGearEquip, gearTabUI, btnReset, btnEquipBest, noticeEquipBest, itemGearsFlying,
         itemFlyDuration, itemFlyEase)

  int heroId = 0;
  bool isOwned = false, isNoticeOld = false;
  std::vector<Tween> flights;
};

}  // namespace Varnholt
