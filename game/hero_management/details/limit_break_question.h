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

enum class TypeGearBuff : int;

/// Asks before a limit break: the highest level before and after, and the bonus that it opens, if there is one.
class LimitBreakQuestion : public Component {
public:
  void OnStart() override;

protected:
  void Ask(int oldLevelLimit, int newLevelLimit, Callback<> confirm, Callback<> decline);
  void ShowBuff(bool isUnlocked, TypeGearBuff type, float value);

private:
  /// The last thing it does: the answer may show it anew.
  void Answer(const Callback<>& answer);

  Ref<Label> txtOldLevelLimit, txtNewLevelLimit, txtTypeBuff, txtBuffValue;
  Ref<Node> groupNewStat;
  Ref<ImageView> iconTypeBuff;
  Ref<Button> confirmBtn, cancelBtn;
  FIELDS(LimitBreakQuestion, txtOldLevelLimit, txtNewLevelLimit, txtTypeBuff, txtBuffValue, groupNewStat, iconTypeBuff,
         confirmBtn, cancelBtn)

  Callback<> onConfirm, onDecline;
};

}  // namespace Varnholt
