#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

class PopUpScheduler;

/// For developers: a button for everything that can come over a screen.
class MessageBench : public Component {
public:
  void Ask();
  void AskWithLimit();
  void TellNotEnough();
  void Toast(const std::string& text);
  void GrowingToast(const std::string& text);
  void Notice();
  void Wait(bool isSeen);
  void ShowError();
  void AskName();
  void FailToSwitch();

private:
  Routine StopWaiting();

  Ref<PopUpScheduler> notices;
  FIELDS(MessageBench, notices)
  METHODS(MessageBench, Ask, AskWithLimit, TellNotEnough, Toast, GrowingToast, Notice, Wait, ShowError, AskName,
          FailToSwitch)

  int noticeCount = 0;
};

}  // namespace Varnholt
