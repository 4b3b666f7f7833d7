#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

/// Asks before gear is taken from the hero who wears it.
class PopupGearChange : public Component {
public:
  void Load(const std::string& actionMsg, int ownerId, Callback<> onConfirm);
  void OnStart() override;

private:
  void Confirm();
  void Hide();
  Task<> LoadPortrait(int heroId);

  Ref<Label> txtActionMsg, txtChangeHeroName;
  Ref<ImageView> sprChangeHero;
  Ref<Button> btnConfirmChange, btnCancelChange;
  FIELDS(PopupGearChange, txtActionMsg, txtChangeHeroName, sprChangeHero, btnConfirmChange, btnCancelChange)

  Callback<> onConfirmChange;
  int heroShown = 0;
};

}  // namespace Varnholt
