/*
 * Turns pack and section names into localized text through keys made from a family prefix and the
 * name.
 */
#include "game/economy/shop/shop_texts.h"

#include "game/core/texts/localization_manager.h"

namespace Varnholt::ShopTexts {

static std::string TextOf(const char* family, const std::string& name) {
  const std::string key = TextKey(family, name);
  const std::string text = Localized(key);
  // Getting the key itself back counts as a missing text.
  return text == key ? name : text;
}

std::string PackName(const std::string& name) { return TextOf("PACK_", name); }
std::string SectionName(const std::string& name) { return TextOf("SHOP_", name); }

}  // namespace Varnholt::ShopTexts
