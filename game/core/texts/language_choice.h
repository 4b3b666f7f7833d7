#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Fills the drop-down beside it with the languages of the game, each by its own name. A choice changes all texts.
class LanguageChoice : public Component {
public:
  void OnEnable() override;
  void OnDisable() override;

private:
  void Show();
  void Choose(int language);
  FIELDS(LanguageChoice)
};

}  // namespace Varnholt
