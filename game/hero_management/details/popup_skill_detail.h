#pragma once
#include "game/core/popups/base_popup.h"

namespace Engine {
class ImageView;
class Label;
class Sprite;
}  // namespace Engine

namespace Varnholt {

/// Explains what a hero can do: a skill, the ability that grows with his level, or what a limit break brings.
class PopupSkillDetail : public BasePopup {
public:
  /// Skills count from 0.
  void Show(int heroId, int skillId);
  void ShowLevelUpSkill(int heroId);
  void ShowHeroCard(const std::string& slug);

private:
  void Open(const std::string& name, const std::string& description, Task<Sprite*> icon);
  Task<> LoadSkillIcon(Task<Sprite*> loading);

  Ref<Label> skillNameText, curDescriptionText, mythicalDescriptionText;
  Ref<Node> mythicalDescriptionTitle;
  std::vector<Ref<Label>> levelDescriptionTexts;
  Ref<Node> levelParent;  // of those
  Ref<ImageView> skillIcon;
  FIELDS(PopupSkillDetail, skillNameText, curDescriptionText, mythicalDescriptionText, mythicalDescriptionTitle,
         levelDescriptionTexts, levelParent, skillIcon)

  int timesShown = 0;
};

}  // namespace Varnholt
