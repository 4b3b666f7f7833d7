#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// A rich player, in chapter 11 or wherever they are, and battles that are won at once.
class QuickFtuePanel : public Component {
public:
  Task<> OnQuickChapter1();
  /// Also opens the home screen anew.
  void OnQuickChapter11();

  void WinStage();
  void WinChapter();
  void ToggleMarketingHelp();

  void OnStart() override;

private:
  Ref<Node> ftueContainer, helpContainer;
  FIELDS(QuickFtuePanel, ftueContainer, helpContainer)
  METHODS(QuickFtuePanel, OnQuickChapter1, OnQuickChapter11, WinStage, WinChapter, ToggleMarketingHelp)
};

}  // namespace Varnholt
