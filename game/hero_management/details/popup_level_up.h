#pragma once
#include "game/core/popups/base_popup.h"

namespace Engine {
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

struct HeroData;

/// A skill that a hero's new level has raised.
class PopupLevelUp : public BasePopup {
public:
  /// Skills count from 0.
  void Show(const HeroData& hero, int skillId);

private:
  Task<> LoadSkillIcon(int heroId, int skillId);

  Ref<Label> previousLevelText, currentLevelText, previousSkillNameText, currentSkillNameText, descriptionText;
  Ref<ImageView> previousSkillIcon, currentSkillIcon;
  FIELDS(PopupLevelUp, previousLevelText, currentLevelText, previousSkillNameText, currentSkillNameText,
         descriptionText, previousSkillIcon, currentSkillIcon)

  int timesShown = 0;
};

}  // namespace Varnholt
