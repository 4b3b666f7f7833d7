#include "game/devtools/hooks.h"

namespace Varnholt::DevTools {

void StartRound() {}
void StopRound() {}
void EndGame() {}

void BeginChapter() {}
void ExportActions(const std::string& /*fileName*/) {}

void ShowFps() {}

void Subscribe(BaseBuilding& /*building*/) {}
void Unsubscribe(BaseBuilding& /*building*/) {}

}  // namespace Varnholt::DevTools
