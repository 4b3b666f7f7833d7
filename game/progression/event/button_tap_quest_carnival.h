/*
 * Holds what tells one tab from another, its type, and a highlight that Select and UnSelect
 * switch, not BtnClick itself.
 */
#pragma once
#include "game/progression/event/ui_quest7_day_carnival_manager.h"

namespace Varnholt {

/// A tab of the seven-day event.
class ButtonTapQuestCarnival : public Component {
public:
  void BtnClick();
  void Select() { selected->SetActive(true); }
  void UnSelect() { selected->SetActive(false); }

  void OnStart() override;

private:
  Ref<Node> selected;
  TabQuestCarnivalType myType = TabQuestCarnivalType::Reward;
  FIELDS(ButtonTapQuestCarnival, selected, myType)
};

}  // namespace Varnholt
