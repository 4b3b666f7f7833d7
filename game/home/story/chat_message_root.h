#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class ImageView;
class Label;
class Panel;
class PanelLook;
}  // namespace Engine

namespace Varnholt {

/// A box in which a line of the story writes itself.
class ChatMessageRoot : public Component {
public:
  /// Without typing it is all there at once, and no tap is asked for.
  void SetData(const std::string& heroId, const std::string& message, bool isLeft, bool isTyping);
  /// Words of the story teller.
  void SetStoryData(const std::string& message);
  void ForceSetFullText();
  void Clear();
  bool IsTyping() const { return isTyping; }
  void SetOnBtnTapToContinueListener(Callback<> action);

  /// The part before the first "_".
  static std::string GetHeroName(const std::string& heroId);

private:
  void Write(const std::string& text);
  Routine Type();
  void Show(size_t letters);
  void Pop(float seconds);

  Ref<ImageView> heroAvatar;  // may be none
  Ref<Panel> dialogBg;
  Ref<Label> txtMessage, txtHeroNameLeft;
  Ref<Button> btnTapToContinue;
  Ref<PanelLook> leftHeroDialogBg, rightHeroDialogBg;
  float textRunSpeed = 0.05f;  // seconds a letter
  float scaleUpAppear = 1.05f;
  float timeScaleUpAppear = 0.1f;
  FIELDS(ChatMessageRoot, heroAvatar, dialogBg, txtMessage, txtHeroNameLeft, btnTapToContinue, leftHeroDialogBg,
         rightHeroDialogBg, textRunSpeed, scaleUpAppear, timeScaleUpAppear)

  bool isTyping = false;
  std::string message;
  RoutineHandle typing;
  Sequence popping;
};

}  // namespace Varnholt
