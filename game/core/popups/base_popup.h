#pragma once
#include "engine/ui/controls/control.h"
#include "game/core/names.h"

namespace Varnholt {

/// A plain panel with buttons that close it.
class BasePopup : public Component {
public:
  void OnStart() override;
  virtual void Close();

protected:
  std::vector<Ref<Button>> closeButtons;
  FIELDS(BasePopup, closeButtons)
  METHODS(BasePopup, Close)
};

}  // namespace Varnholt
