#pragma once
#include "engine/events/callback.h"
#include "engine/scenes/component.h"
#include "engine/tweens/tween.h"
#include "game/core/names.h"

namespace Engine {
class Button;
}

namespace Varnholt {

/// What the panels of received things have in common: a page at a time, and a button that turns it. On the last page it
/// closes the panel, which waits hidden for the next list.
class PagedRewardPanel : public Component {
public:
  void Init();
  bool IsClosing() const { return isClosing; }

protected:
  /// Replaces whatever it showed, and who waited for its end.
  void ShowPages(size_t count, Callback<> acClose);
  /// Lays out what is in its list from `first` to before `last`, in place of the page before.
  virtual void ShowPage(size_t first, size_t last) = 0;
  /// Everything on the page can be seen.
  virtual bool IsPageComplete() const { return true; }

  Ref<Node> parentListRw;  // holds the cells of a page

private:
  void ShowNextPage();
  void Close();
  Routine OfferClose();

  Ref<Node> content;  // grows when a list begins
  Ref<Button> btnClose;
  int chunk = 9;  // to a page
  FIELDS(PagedRewardPanel, content, btnClose, parentListRw, chunk)

  size_t shown = 0, count = 0;
  Callback<> actionOnClose;
  bool isClosing = false;
  Tween scaling;
};

}  // namespace Varnholt
