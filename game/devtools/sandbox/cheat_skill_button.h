#pragma once
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
}  // namespace Engine

namespace Varnholt {

/// Casts one skill of one hero, ready or not.
class CheatSkillButton : public Component {
public:
  void SetData(int heroId, int skillSlot, Callback<> skillAction);
  /// Nothing once that hero has gone.
  void UseSkill() { actionSkill(); }

  void OnStart() override;

private:
  Task<> LoadIcon(int heroId, int skillSlot);

  Ref<Button> button;
  Ref<ImageView> icon, iconLoad;
  FIELDS(CheatSkillButton, button, icon, iconLoad)

  Callback<> actionSkill;
};

}  // namespace Varnholt
