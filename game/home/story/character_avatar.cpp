/*
 * Moves a portrait with two separate tweens, one for its size and one for its tint. ChangeState
 * picks both from the new state, while ChangeCharacter first shrinks the portrait, swaps the
 * picture at the end of that and goes on to speaking, which grows it again.
 */
#include "game/home/story/character_avatar.h"

#include "engine/ui/image_view.h"

namespace Varnholt {

void CharacterAvatar::OnWake() { node->SetLocalScale(0); }

void CharacterAvatar::ChangeState(CharacterAvatarState newState) {
  // A swap that still waits is done at once, so the new state meets the new portrait. FinishChange
  // empties `coming` before it comes back here, which ends the recursion.
  if (coming) FinishChange();
  if (newState == currentState) return;
  prevState = std::exchange(currentState, newState);
  tinting.Stop();
  const bool isListening = newState == CharacterAvatarState::LISTENING;
  tinting = Tween::Tint(avatarImage, isListening ? listeningColor : Color(), timeAnimate);
  if (newState == CharacterAvatarState::NOT_SHOWING) Hide();
  if (newState == CharacterAvatarState::SPEAKING) Show();
}

void CharacterAvatar::ChangeCharacter(const Ref<Sprite>& portrait) {
  coming = portrait;
  Hide([this] { FinishChange(); });
}

void CharacterAvatar::FinishChange() {
  SetAvatar(*std::exchange(coming, std::nullopt));
  // Differs from SPEAKING, so ChangeState doesn't return early for one who spoke already, and the
  // portrait grows again.
  currentState = CharacterAvatarState::CHANGING;
  ChangeToSpeaking();
}

void CharacterAvatar::SetAvatar(const Ref<Sprite>& portrait) {
  avatarImage->SetSprite(portrait);
  if (!portrait) node->SetLocalScale(0);
}

void CharacterAvatar::Show() { ScaleTo(1); }

void CharacterAvatar::Hide(std::function<void()> onComplete) {
  currHeroId.clear();
  ScaleTo(0, std::move(onComplete));
}

void CharacterAvatar::ScaleTo(float scale, std::function<void()> onComplete) {
  scaling.Stop();
  scaling =
      Tween::Scale(node, scale, timeAnimate).With(scale > 0 ? easeType : Ease::OutQuad).OnEnd(std::move(onComplete));
}

}  // namespace Varnholt
