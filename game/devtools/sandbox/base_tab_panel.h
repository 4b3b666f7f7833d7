#pragma once
#include "game/devtools/sandbox/select_item_button.h"

namespace Varnholt {

class CharacterGroupController;

/// A list of things, of which one is selected.
class BaseTabPanel : public Component {
public:
  void OnStart() override;

protected:
  void SelectItem(SelectItemButton& button);

  Ref<Node> content;  // holds the buttons; may be none
  FIELDS(BaseTabPanel, content)

  std::vector<Ref<SelectItemButton>> enemyButtons;
  Ref<SelectItemButton> selectedButton;
};

/// One whose things have to do with the squad.
class BaseCheatPanel : public BaseTabPanel {
public:
  CharacterGroupController* GetCharacterGroupController() const;

private:
  FIELDS(BaseCheatPanel)
};

}  // namespace Varnholt
