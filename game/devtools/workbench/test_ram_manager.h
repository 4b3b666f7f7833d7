#pragma once
#include "engine/routines/task.h"
#include "game/core/singleton.h"

namespace Varnholt {

/// A menu that leads through scenes with next to nothing in them, where it shows what others have left in memory.
class TestRamManager : public Singleton<TestRamManager> {
public:
  void LoadMainScene() { SwitchTo("MainScene"); }
  void LoadMainSceneNoLeak() { SwitchTo("MainScene_NoLeak"); }
  /// Also to those who need more than the event: they are dropped, and the run is of no use afterwards.
  void TEstPostEvent();
  void TestEvent();

  void OnFrame() override;

private:
  bool Row(int number, const char* label) const;
  Task<> SwitchTo(std::string scene);
  Task<> SwitchToServices();
  /// Past the manager, which goes on believing that the old scenes are there.
  Task<> LoadDirectly(std::string scene);

  float buttonWidth = 100, buttonHeight = 30;
  float buttonX = 10, buttonY = 10;
  int fontSize = 20;
  float startButtonY = 100;  // of the third row, below the first
  FIELDS(TestRamManager, buttonWidth, buttonHeight, buttonX, buttonY, fontSize, startButtonY)
  METHODS(TestRamManager, LoadMainScene, LoadMainSceneNoLeak, TEstPostEvent, TestEvent)

  bool isLeaving = false;
};

}  // namespace Varnholt
