#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Label;
}  // namespace Engine

namespace Varnholt {

class BaseCard;
class ChooseSkillPopup;
class LearnedSkillButton;

/// The column of one hero.
struct LearnedSkillUI {
  Ref<Node> content;  // the cards
  Ref<Node> avatar;
  Ref<ImageView> icon;
  Ref<Label> txtName;
  Ref<Node> line, blank;
  FIELDS(LearnedSkillUI, content, avatar, icon, txtName, line, blank)
};

/// Where the run stands, and all cards that the squad holds. The game stands while it shows.
class LearnedSkillPanel : public Component {
public:
  /// To wherever the player came from.
  void OnBtnCloseClick();

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

private:
  void LoadInfo();
  Task<> LoadHeroIcon();
  void ShowCards(const std::vector<Ref<BaseCard>>& cards, const Ref<Node>& parent) const;

  Ref<ChooseSkillPopup> chooseSkillPopup;
  Ref<LearnedSkillButton> learnedSkillButtonPrefab;
  Ref<Node> contentTransformNeutral;
  Ref<Button> closeBtn;
  Ref<Label> txtRound, txtStage;
  Ref<Node> txtPvp;
  std::vector<LearnedSkillUI> learnedSkillUIs;  // for each place of the squad
  FIELDS(LearnedSkillPanel, chooseSkillPopup, learnedSkillButtonPrefab, contentTransformNeutral, closeBtn, txtRound,
         txtStage, txtPvp, learnedSkillUIs)
};

}  // namespace Varnholt
