#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class HeroCardUI;

/// A hero who may be picked for training, with a mark for whoever is in the team. A tap on one who may not says why.
class SlotTrainingCard : public Component {
public:
  int Id() const;
  void SetData(int id, bool isUnlocked);
  /// Of a hero who is only announced.
  void SetData(int id, const Ref<Sprite>& iconSpr);

  void OnStart() override;

private:
  void OnClick();
  bool IsInTeam() const;
  void UpdateButtonStats();

  Ref<Varnholt::HeroCardUI> heroCardUI;
  Ref<Button> button;
  Ref<Node> equipStatus;
  FIELDS(SlotTrainingCard, heroCardUI, button, equipStatus)
};

}  // namespace Varnholt
