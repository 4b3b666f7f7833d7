#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Button;
class InputField;
}  // namespace Engine

namespace Varnholt {

/// Asks how players like the game. Who does is led to the store, the others can tell us what they miss.
class RatingPopup : public Component {
public:
  void OnWake() override;

private:
  void Rate();
  void ShowComment();
  void SendComment();
  void Close();
  Task<> AskForReview();
  void Leave();

  Ref<Button> closeBtn, commentBtn, rateBtn, sendCommentBtn;
  Ref<InputField> inputField;
  Ref<Node> commentPopup;
  FIELDS(RatingPopup, closeBtn, commentBtn, rateBtn, sendCommentBtn, inputField, commentPopup)

  bool isAnswered = false;
};

}  // namespace Varnholt
