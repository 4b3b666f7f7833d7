// Scenes that only a developer's run has. What stands in them: content/devtools/scenes/
#include "engine/base/developer_run.h"
#include "engine/scenes/scenes.h"

namespace Varnholt {

constexpr const char* testScenes[] = {"EmptyScene",    "EmptyScene_LoadNormal", "Test_SurvivalLeak",
                                      "MainScene",     "MainScene_NoLeak",      "Startup",
                                      "InitScene_Test"};

static const Engine::AtSceneOpening define([](Engine::Scene&) {
  if (!Engine::IsDeveloperRun()) return;
  for (const char* name : testScenes) Engine::DefineScene(name, [](Engine::Node&) {});
});

}  // namespace Varnholt
