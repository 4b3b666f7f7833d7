/*
 * Gives two hooks empty bodies, so calling them does nothing.
 */
#include "game/devtools/hooks.h"

namespace Varnholt::DevTools {

void BeginChapter() {}
void ExportActions(const std::string& /*fileName*/) {}

}  // namespace Varnholt::DevTools
