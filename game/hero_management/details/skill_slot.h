#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// A skill as a picture, which tells more on a tap. Locked, it shows the level that opens it.
class SkillSlot : public Component {
public:
  static constexpr int lockedForGood = -1;  // as a level to unlock: a lock in place of a level

  /// A skill of level 0 is locked.
  void SetUI(int unlockLevel, int skillLevel, const Ref<Sprite>& sprite, std::function<void()> onClick);
  void SetHeroLevelUpUI(int unlockLevel, int currentHeroLevel, const Ref<Sprite>& sprite,
                        std::function<void()> onClick);
  void LockSkill(int unlockLevel, const Ref<Sprite>& sprite);
  void UnlockSkill(const Ref<Sprite>& sprite);

  void OnStart() override;

private:
  void OnClickSkillButton();

  Ref<ImageView> icon, fgIcon;  // open and locked
  Ref<Node> lockIcon, unlockObj, lockObj;
  Ref<Label> unlockLevelText;
  FIELDS(SkillSlot, icon, fgIcon, lockIcon, unlockObj, lockObj, unlockLevelText)

  std::function<void()> _onClickSkill;
};

}  // namespace Varnholt
