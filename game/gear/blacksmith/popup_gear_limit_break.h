#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "game/data/shared_types.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// Asks whether a piece of gear shall be able to reach higher levels, and tells what comes with them.
class PopupGearLimitBreak : public Component {
public:
  void Show(int oldLevelLimit, int newLevelLimit, Callback<> confirm, Callback<> decline = nullptr);
  void SetHpStat(int oldValue, int newValue);
  void SetAtkStat(int oldValue, int newValue);
  void SetBuff(bool isUnlocked, TypeGearBuff type, float value);

  void OnStart() override;

private:
  void Answer(const Callback<>& answer);
  void SetStat(const Ref<Sprite>& icon, const char* name, int oldValue, int newValue);

  Ref<Label> txtOldLevelLimit, txtNewLevelLimit, txtMainStat, txtOldMainStatValue, txtNewMainStatValue, txtTypeBuff,
      txtBuffValue;
  Ref<Node> groupNewStat;
  Ref<ImageView> iconMainStat, iconTypeBuff;
  Ref<Button> confirmBtn, cancelBtn;
  FIELDS(PopupGearLimitBreak, txtOldLevelLimit, txtNewLevelLimit, txtMainStat, txtOldMainStatValue, txtNewMainStatValue,
         txtTypeBuff, txtBuffValue, groupNewStat, iconMainStat, iconTypeBuff, confirmBtn, cancelBtn)

  Callback<> onConfirm, onDecline;
};

}  // namespace Varnholt
