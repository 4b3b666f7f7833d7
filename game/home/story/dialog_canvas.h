#pragma once
#include "engine/scenes/component.h"
#include "game/home/story/dialog_manager.h"

namespace Engine {
class Button;
class Canvas;
}  // namespace Engine

namespace Varnholt {

class CharacterAvatar;
class ChatMessageRoot;

/// Two who talk, line by line: portraits to the left and right of a speech box, or only the story teller's words. Under
/// the line that is spoken stands the one before it.
class DialogCanvas : public Component {
public:
  struct MessageData {
    std::string heroId, message;
    bool isLeft = true;
  };

  void LoadDialog(const std::string& dialogCode);
  /// Completes a line that is still being written, or goes on to the next; the last one closes.
  void NextLine();
  /// Nothing when it is closed.
  void CloseDialog();
  bool IsShowing() const;

  void OnStart() override;
  void OnFrame() override;

private:
  void Skip();
  void AddChatMessage(const MessageData& message);
  void ShowCharacter(const MessageData& message);
  void ShowLine();
  void ClearOldDialog();

  Ref<ChatMessageRoot> chatMessageRoot;        // the line that is spoken
  Ref<ChatMessageRoot> chatMessageRootBottom;  // the one before it
  Ref<ChatMessageRoot> storyTeller;
  Ref<Button> btnEndConversation, btnTapToContinue;
  Ref<CharacterAvatar> avatarLeft, avatarRight, avatarCenter;
  Ref<Canvas> canvas;
  FIELDS(DialogCanvas, chatMessageRoot, chatMessageRootBottom, storyTeller, btnEndConversation, btnTapToContinue,
         avatarLeft, avatarRight, avatarCenter, canvas)

  int currLineIndex = 0;
  DialogManager::Lines dialogLines;
  bool isLeftHeroAppear = true;  // where the next speaker stands
  MessageData lastMessageData, currentMessageData;
  std::string currentCharacter;  // without the "_" and what follows
};

}  // namespace Varnholt
