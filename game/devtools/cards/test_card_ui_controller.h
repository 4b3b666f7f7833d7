#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class DropDown;
}  // namespace Engine

namespace Varnholt {

class BaseCard;
class BattleCardUI;
class CardDB;

/// All cards there are, kind by kind; a tap on one gives it to the squad.
class TestCardUIController : public Component {
public:
  /// Unfolded, too.
  void Open();
  void RefreshCards();
  /// They appear one by one. A list that is still being built ends.
  Task<> InitCards(std::vector<Ref<BaseCard>> cards);
  void ClearAllOldCard();
  void OnHeroChange(int index);
  void OnCardTypeChange(int index);
  void ToggleVisual();
  void SetHeroZeroDamage();
  void OnObjBtnClick();

  void OnStart() override;

private:
  Ref<DropDown> dropdownCardType, dropdownHero;
  Ref<CardDB> cardDb;
  Ref<BattleCardUI> battleCardUI;  // inactive
  Ref<Node> cardContent;
  Ref<Button> toggleButton, objButton, setHeroZeroDamageButton;
  Ref<Node> topPanel, cardPanel;
  bool isShow = true;
  FIELDS(TestCardUIController, dropdownCardType, dropdownHero, cardDb, battleCardUI, cardContent, toggleButton,
         objButton, setHeroZeroDamageButton, topPanel, cardPanel, isShow)

  int listNumber = 0;
};

}  // namespace Varnholt
