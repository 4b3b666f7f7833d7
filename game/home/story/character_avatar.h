#pragma once
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/home/story/dialog_canvas.h"

namespace Engine {
class ImageView;
class Sprite;
}  // namespace Engine

namespace Varnholt {

ENUM(CharacterAvatarState, NOT_SHOWING, SPEAKING, LISTENING, CHANGING)

/// The portrait of one who speaks: grows in, and dims while the other has the word.
class CharacterAvatar : public Component {
public:
  std::string currHeroId;

  void ChangeState(CharacterAvatarState newState);
  /// Shrinks away and comes back as somebody else, who speaks.
  void ChangeCharacter(const Ref<Sprite>& portrait);
  void SetAvatar(const Ref<Sprite>& portrait);
  void Show();
  void Hide(std::function<void()> onComplete = {});
  void ChangeToSpeaking() { ChangeState(CharacterAvatarState::SPEAKING); }
  void ChangeToListening() { ChangeState(CharacterAvatarState::LISTENING); }
  void ReceiveMessage(const DialogCanvas::MessageData& message) { currHeroId = message.heroId; }

  void OnWake() override;

private:
  void ScaleTo(float scale, std::function<void()> onComplete = {});
  void FinishChange();

  Ref<ImageView> avatarImage;
  Ease easeType = Ease::OutBack;
  float timeAnimate = 0.2f;  // seconds
  Color listeningColor = Color::Hex(0x707890);
  FIELDS(CharacterAvatar, avatarImage, easeType, timeAnimate, listeningColor)

  CharacterAvatarState currentState = CharacterAvatarState::NOT_SHOWING, prevState = currentState;
  std::optional<Ref<Sprite>> coming;  // while the one before still shrinks
  Tween scaling, tinting;
};

}  // namespace Varnholt
