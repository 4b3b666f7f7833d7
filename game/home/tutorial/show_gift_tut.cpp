/*
 * Shows one page of a list and hides the others; closing clears the tutorial overlay along with
 * it.
 */
#include "game/home/tutorial/show_gift_tut.h"

#include "engine/ui/controls/control.h"
#include "game/home/tutorial/tutorial_canvas.h"

namespace Varnholt {

void ShowGiftTut::OnStart() {
  if (btnClose) btnClose->clicked.Add(this, &ShowGiftTut::Close);
}

void ShowGiftTut::ShowGif(int id) {
  // An id outside the list, also a negative one, makes at() throw before any page has changed.
  const Ref<Node>& page = listGift.at(size_t(id));
  for (const Ref<Node>& other : listGift) other->SetActive(other == page);
  index = id;
  node->SetActive(true);
}

void ShowGiftTut::Close() {
  TutorialCanvas::HideAll();
  node->SetActive(false);
}

}  // namespace Varnholt
