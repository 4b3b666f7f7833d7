#pragma once
#include "engine/ui/controls/control.h"
#include "game/core/scenes/tooltip_loader.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// A panel with one tip at a time, fit for the chapter that the player has reached.
class TooltipManager : public Component {
public:
  std::vector<TooltipConfigDTO> tooltips;

  /// None when there are no tips at all.
  const TooltipConfigDTO* GetTooltipToShow(std::string_view chapterId) const;
  void OnLeftBtnClick() { ShowAnother(); }
  void OnRightBtnClick() { ShowAnother(); }

  void OnWake() override;
  void OnEnable() override;

private:
  void ShowAnother();

  Ref<Label> txtTooltip;
  Ref<Button> leftBtn, rightBtn;
  FIELDS(TooltipManager, txtTooltip, leftBtn, rightBtn)
  bool hasTips = false;
  const TooltipConfigDTO* shown = nullptr;
};

}  // namespace Varnholt
