/*
 * Fills one reusable page with a title and a text before showing it; closing merely hides it.
 */
#include "game/devtools/panel/text_page.h"

#include "engine/ui/label.h"

namespace Varnholt {

void TextPage::Show(const std::string& titleText, const std::string& longText) {
  title->SetText(titleText);
  text->SetText(longText);
  node->SetActive(true);
}

void TextPage::Close() { node->SetActive(false); }

}  // namespace Varnholt
