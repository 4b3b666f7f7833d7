/// What players read for the English names that the catalogue gives. One that the texts don't know yet shows as it is.
#pragma once
#include "game/core/names.h"

namespace Varnholt::ShopTexts {

std::string PackName(const std::string& name);
std::string SectionName(const std::string& name);

}  // namespace Varnholt::ShopTexts
