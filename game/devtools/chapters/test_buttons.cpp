/*
 * Handles two test buttons. One asks for a PvP match and keeps the answer for later; the other
 * fades out, loads a scene by name and lifts the fade once loading is done.
 */
#include "game/devtools/chapters/test_buttons.h"

#include "engine/base/log.h"
#include "engine/scenes/scenes.h"
#include "game/backend/qov_app.h"
#include "game/core/scenes/transition_fx.h"
#include "game/pvp/match_making_manager.h"

namespace Varnholt {

Task<> BtnTestBattleScene::StartBattle() {
  const std::optional<MatchMakingResponse> match = co_await Qov::QovApp::Instance().battleService.StartPvpMatch();
  if (match && MatchMakingManager::Exists()) MatchMakingManager::Instance()->SetMatchData(*match);
}

// The name is taken by value, since loading may destroy the button that owns it while this routine
// still waits.
static Task<> OpenBehindCurtain(std::string sceneName) {
  co_await Engine::LoadScene(sceneName);
  if (TransitionFX::Exists()) TransitionFX::Instance()->EndFade();
}

void BtnTestLoadScene::LoadScene() {
  if (!SceneExists(sceneName)) return LogError("there is no scene " + sceneName);
  TransitionFX::Instance()->StartFade({this, [this] { OpenBehindCurtain(sceneName); }});
}

}  // namespace Varnholt
