/*
 * Puts the question before a limit break and passes on the player's answer. Ask stores both
 * callbacks and opens the node, and the button tapped later picks which one Answer calls.
 */
#include "game/hero_management/details/limit_break_question.h"

#include "engine/format/number.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "game/data/gear/gear_data.h"
#include "game/data/sprite_data_manager.h"

namespace Varnholt {

void LimitBreakQuestion::OnStart() {
  confirmBtn->clicked.Add(this, [this] { Answer(onConfirm); });
  cancelBtn->clicked.Add(this, [this] { Answer(onDecline); });
}

void LimitBreakQuestion::Answer(const Callback<>& answer) {
  // The reference points to a member that a new Ask would overwrite during the call, so a copy is
  // run. Hiding comes first, or it would close a question that the answer has just opened.
  const Callback<> call = answer;
  node->SetActive(false);
  call();
}

void LimitBreakQuestion::Ask(int oldLevelLimit, int newLevelLimit, Callback<> confirm, Callback<> decline) {
  node->SetActive(true);
  txtOldLevelLimit->SetText(std::to_string(oldLevelLimit));
  txtNewLevelLimit->SetText(std::to_string(newLevelLimit));
  onConfirm = std::move(confirm);
  onDecline = std::move(decline);
}

void LimitBreakQuestion::ShowBuff(bool isUnlocked, TypeGearBuff type, float value) {
  groupNewStat->SetActive(isUnlocked);
  if (!isUnlocked) return;
  iconTypeBuff->SetSprite(SpriteDataManager::Instance()->GetTypeGearBuffSprite(type));
  txtTypeBuff->SetText(TypeGearBuffFormatter::ToDisplayName(type));
  txtBuffValue->SetText(FormatNumber(value, "0.0%"));
}

}  // namespace Varnholt
