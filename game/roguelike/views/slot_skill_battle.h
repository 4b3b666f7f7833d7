#pragma once
#include "game/battle/offer/learned_skill_button.h"

namespace Engine {
class Label;
}

namespace Varnholt {

/// One of several picks in a row: its number, and then the card that it brought.
class SlotSKillBattle : public LearnedSkillButton {
public:
  void SetIndex(int index);
  /// For a card that has been chosen already.
  void SetData(const BaseCard& card);

private:
  Ref<Node> contentSelected, contentNotSelected;
  Ref<Label> txtIndex;
  FIELDS(SlotSKillBattle, contentSelected, contentNotSelected, txtIndex)
};

}  // namespace Varnholt
