#pragma once
#include "game/core/singleton.h"

namespace Engine {
class Button;
class Sprite;
}  // namespace Engine

namespace Varnholt {

class SlotTrainingCard;

/// Whom to send to the training ground: a card for every hero there is.
class UISelectHeroTraining : public FastSingleton<UISelectHeroTraining> {
public:
  void OnBtnClick(int heroId);
  void Close() { node->SetActive(false); }

  void OnStart() override;
  void OnEnable() override { InitListCard(); }

private:
  void InitListCard();

  Ref<SlotTrainingCard> slotTrainingCard;
  Ref<Node> parentListCard;
  std::vector<Ref<Sprite>> lockHeroIcons;  // of heroes who are only announced
  Ref<Button> btnClose;
  FIELDS(UISelectHeroTraining, slotTrainingCard, parentListCard, lockHeroIcons, btnClose)
};

}  // namespace Varnholt
