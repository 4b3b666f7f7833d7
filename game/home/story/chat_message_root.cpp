/*
 * Fills a speech box and types its text letter by letter. SetData serves the speakers and
 * SetStoryData the story teller; both hand the text to Write, which replaces any typing under way.
 * ForceSetFullText ends the typing early or at its natural end, and IsTyping tells the owner which
 * of the two a tap should do: complete the line or go on.
 */
#include "game/home/story/chat_message_root.h"

#include "engine/text/letters.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/image_view.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "game/core/sound/sound_manager.h"
#include "game/core/texts/localization_manager.h"

namespace Varnholt {

constexpr float storyPop = 0.15f;  // seconds

// "anna_sad" gives "anna". Without a "_" find returns npos, and substr then takes the whole id.
std::string ChatMessageRoot::GetHeroName(const std::string& heroId) { return heroId.substr(0, heroId.find('_')); }

void ChatMessageRoot::SetOnBtnTapToContinueListener(Callback<> action) {
  // There is one listener at a time; setting another replaces it.
  btnTapToContinue->clicked.RemoveAll();
  btnTapToContinue->clicked.Add(this, [action] { action(); });
}

void ChatMessageRoot::SetData(const std::string& heroId, const std::string& text, bool isLeft, bool types) {
  txtHeroNameLeft->SetText(Localized(TextKey("SPEAKER_", GetHeroName(heroId))));
  dialogBg->SetLook(isLeft ? leftHeroDialogBg : rightHeroDialogBg);
  btnTapToContinue->node->SetActive(types);
  message = text;
  if (!types) return ForceSetFullText();
  Write(text);
  Pop(timeScaleUpAppear);
  if (SoundManager::instance) SoundManager::instance->PlayNextDialogue();
}

void ChatMessageRoot::SetStoryData(const std::string& text) {
  btnTapToContinue->node->SetActive(true);
  Write(text);
  Pop(storyPop);
}

void ChatMessageRoot::Pop(float seconds) {
  popping.Stop();
  // A pop that was cut off may have left the box enlarged, so each starts from its normal size.
  node->SetLocalScale(1);
  popping = Sequence(this);
  popping.Then(Tween::Scale(node, scaleUpAppear, seconds).With(Ease::OutQuad))
      .Then(Tween::Scale(node, 1, seconds).With(Ease::OutQuad));
}

// ---- the typewriter

void ChatMessageRoot::Write(const std::string& text) {
  typing.Stop();
  message = text;
  typing = StartRoutine(Type());
}

Routine ChatMessageRoot::Type() {
  isTyping = true;
  // The first round shows no letter at all. An empty message skips the loop and goes straight to
  // the full text.
  for (size_t shown = 0; shown < message.size(); TakeLetter(message, shown)) {
    Show(shown);
    co_await Seconds(textRunSpeed);
  }
  ForceSetFullText();
}

/// The letters to come have their room already, or words would jump to the next line as they grow.
void ChatMessageRoot::Show(size_t letters) {
  // "Hello" with 2 letters becomes "He<color=#ffffff00>llo", where the last two digits are an
  // alpha of zero.
  txtMessage->SetText(message.substr(0, letters) + "<color=#ffffff00>" + message.substr(letters));
}

void ChatMessageRoot::ForceSetFullText() {
  typing.Stop();
  isTyping = false;
  txtMessage->SetText(message);
}

void ChatMessageRoot::Clear() {
  message.clear();
  ForceSetFullText();
  if (txtHeroNameLeft) txtHeroNameLeft->SetText("");
  if (heroAvatar) heroAvatar->SetSprite(nullptr);
}

}  // namespace Varnholt
