/*
 * Plays a dialogue from its first line to its last. LoadDialog copies the lines and resets the
 * state, then ShowLine passes the line at currLineIndex to AddChatMessage, which shares it out
 * among boxes and portraits. Taps come back through NextLine, which completes a line, moves on or
 * closes. Each way out ends in CloseDialog, which reports to DialogManager so that the waiting
 * callback runs.
 */
#include "game/home/story/dialog_canvas.h"

#include "engine/base/developer_run.h"
#include "engine/input/keys.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/control.h"
#include "game/core/analytics/core_analytic.h"
#include "game/core/texts/localization_manager.h"
#include "game/home/story/character_avatar.h"
#include "game/home/story/chat_message_root.h"

namespace Varnholt {

constexpr int chapterOfMonologues = 12;
constexpr const char* nobody = "Story Teller";

static bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n") == text.npos; }
static bool IsStoryTeller(const std::string& character) { return IsBlank(character) || character == nobody; }

void DialogCanvas::OnStart() {
  btnTapToContinue->clicked.Add(this, &DialogCanvas::NextLine);
  btnEndConversation->clicked.Add(this, &DialogCanvas::Skip);
  // Both boxes that type carry a tap button of their own, and it leads to the same place as the
  // canvas's. The bottom box shows its text at once and asks for no tap.
  for (const Ref<ChatMessageRoot>& box : {chatMessageRoot, storyTeller})
    box->SetOnBtnTapToContinueListener({this, &DialogCanvas::NextLine});
}

void DialogCanvas::OnFrame() {
  if (IsDeveloperRun() && IsShowing() && WasKeyPressed(Key::Space)) NextLine();
}

bool DialogCanvas::IsShowing() const { return canvas->node->ActiveSelf(); }

// ---- the course of a dialogue

void DialogCanvas::LoadDialog(const std::string& dialogCode) {
  const DialogManager::Lines* lines = DialogManager::Instance()->LoadDialog(dialogCode);
  dialogLines = lines ? *lines : DialogManager::Lines{};
  // Must come before the check for an empty list: CloseDialog does nothing on a hidden canvas, and
  // the callback of an empty part would never run.
  canvas->node->SetActive(true);
  ClearOldDialog();
  if (dialogLines.empty()) return CloseDialog();
  currentCharacter.clear();
  isLeftHeroAppear = true;
  // Otherwise the last line of the dialogue before would appear under the first one of this.
  currentMessageData = {};
  ShowLine();
}

void DialogCanvas::ShowLine() {
  const DialogLine& line = dialogLines[size_t(currLineIndex)];
  AddChatMessage({line.character, Localized(line.text), isLeftHeroAppear});
}

void DialogCanvas::NextLine() {
  if (!IsShowing()) return;  // two fingers at the last line
  // The first tap only completes the text and leaves the index alone; the second one moves on.
  for (const Ref<ChatMessageRoot>& box : {chatMessageRoot, storyTeller})
    if (box->node->IsActive() && box->IsTyping()) return box->ForceSetFullText();
  // Passes over lines with a blank speaker. With 3 lines, a tap on index 2 raises it to 3, and the
  // dialogue closes.
  do {
    if (++currLineIndex >= std::ssize(dialogLines)) return CloseDialog();
  } while (IsBlank(dialogLines[size_t(currLineIndex)].character));

  const std::string& speaker = dialogLines[size_t(currLineIndex)].character;
  // The sides swap when somebody else speaks. After "anna_sad" the name kept is "anna", so
  // "anna_happy" stays on her side and "ben" goes to the other.
  if (!currentCharacter.empty() && speaker.find(currentCharacter) == speaker.npos) isLeftHeroAppear = !isLeftHeroAppear;
  ShowLine();
}

void DialogCanvas::CloseDialog() {
  if (!IsShowing()) return;
  ClearOldDialog();
  // Hidden before the manager is told, since its callback may open the next dialogue, which this
  // would otherwise hide again.
  canvas->node->SetActive(false);
  DialogManager::Instance()->OnDialogEnd();
}

void DialogCanvas::Skip() {
  // Logged before closing, which sets currLineIndex back to 0.
  CoreAnalytic::SafeLogEvent(
      false, EventName::dialogue_skip,
      {{EventParam::chapter_no, DialogManager::Instance()->chapter}, {EventParam::skip_click, currLineIndex}});
  CloseDialog();
}

void DialogCanvas::ClearOldDialog() {
  currLineIndex = 0;
  for (const Ref<ChatMessageRoot>& box : {chatMessageRoot, chatMessageRootBottom, storyTeller}) box->Clear();
  storyTeller->node->SetActive(false);
  for (const Ref<CharacterAvatar>& avatar : {avatarLeft, avatarRight, avatarCenter})
    avatar->ChangeState(CharacterAvatarState::NOT_SHOWING);
}

// ---- one line

void DialogCanvas::AddChatMessage(const MessageData& message) {
  const bool isTold = IsStoryTeller(message.heroId);
  storyTeller->node->SetActive(isTold);
  chatMessageRoot->node->SetActive(!isTold);
  // The story teller's words leave currentMessageData as it is, so the next spoken line has the
  // last spoken one under it, not the narration.
  if (isTold) {
    storyTeller->SetStoryData(message.message);
    chatMessageRootBottom->node->SetActive(false);
    for (const Ref<CharacterAvatar>& avatar : {avatarLeft, avatarRight})
      avatar->ChangeState(CharacterAvatarState::NOT_SHOWING);
    return;
  }
  ShowCharacter(message);
  // Moves the line shown so far down to the bottom box. For the first spoken line its heroId is
  // empty, and the bottom box stays hidden.
  lastMessageData = std::exchange(currentMessageData, message);
  chatMessageRoot->SetData(message.heroId, message.message, message.isLeft, true);
  currentCharacter = ChatMessageRoot::GetHeroName(message.heroId);
  const bool hasLast = !lastMessageData.heroId.empty();
  chatMessageRootBottom->node->SetActive(hasLast);
  if (hasLast)
    chatMessageRootBottom->SetData(lastMessageData.heroId, lastMessageData.message, lastMessageData.isLeft, false);
}

void DialogCanvas::ShowCharacter(const MessageData& message) {
  const Ref<Sprite> portrait = DialogManager::Instance()->GetHeroAvatar(message.heroId);
  // In this chapter the portrait in the centre serves every speaker, and it shrinks and returns
  // with each line, even when the speaker stays the same.
  if (DialogManager::Instance()->chapter == chapterOfMonologues) {
    avatarCenter->ChangeState(CharacterAvatarState::SPEAKING);
    return avatarCenter->ChangeCharacter(portrait);
  }
  CharacterAvatar& speaker = message.isLeft ? *avatarLeft : *avatarRight;
  // The same id means that the right picture is up already. Hiding clears the id, so one who was
  // sent off comes in through ChangeCharacter again.
  if (speaker.currHeroId == message.heroId)
    speaker.ChangeState(CharacterAvatarState::SPEAKING);
  else
    speaker.ChangeCharacter(portrait);
  // Has to follow ChangeCharacter, whose Hide clears the id that this sets.
  speaker.ReceiveMessage(message);
  (message.isLeft ? avatarRight : avatarLeft)->ChangeState(CharacterAvatarState::LISTENING);
}

}  // namespace Varnholt
