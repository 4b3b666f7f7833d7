#pragma once
#include "game/gear/blacksmith/blacksmith_tab.h"

namespace Engine {
class Button;
class Label;
}  // namespace Engine

namespace Varnholt {

class GearItemUI;
class ShowMergeSuccessful;

/// Where gear rises: the player picks a main piece and what it takes up, and sees what comes of it before it happens.
/// Or everything in the list that can merge does, at one tap.
class ShowMergeGear : public BlacksmithTab {
public:
  void OnClickScrollViewGearItem(const std::shared_ptr<GearData>& data);
  void Close();

  void OnWake() override;
  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  using Pick = std::shared_ptr<GearData> ShowMergeGear::*;

  void SetPick(Pick pick, const std::shared_ptr<GearData>& gear);
  void ResetData();
  bool IsComplete() const;
  void UpdateAllUI();
  void ShowPicks();
  void MarkList();
  void ShowBtnMerge();
  void Scrap();
  void HandleAutoMerge();

  Ref<GearItemUI> mainIngredientGear, firstIngredientGear, secondIngredientGear, gearResult;
  Ref<Node> mergeContainer;  // all of them; `hint` stands in its place until something is picked
  Ref<Node> hint, secondIngredientWrapper;
  Ref<Label> txtResult;
  Ref<Button> btnMerge, btnAutoMerge;
  Ref<Node> notiAutoMerge, imgAutoMergeDisableState;
  Ref<ShowMergeSuccessful> showMergeSuccessful;
  FIELDS(ShowMergeGear, mainIngredientGear, firstIngredientGear, secondIngredientGear, gearResult, mergeContainer, hint,
         secondIngredientWrapper, txtResult, btnMerge, btnAutoMerge, notiAutoMerge, imgAutoMergeDisableState,
         showMergeSuccessful)

  std::shared_ptr<GearData> mainIngredientData, firstIngredientData, secondIngredientData;
  bool isOld = false;
};

}  // namespace Varnholt
