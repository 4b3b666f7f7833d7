#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

/// Frames for each second, now and on average, on a button that begins the average anew.
class FpsDisplay : public FastSingleton<FpsDisplay> {
public:
  void ResetAvgFps();

  void OnStart() override;
  void OnFrame() override;

private:
  void Draw();
  FIELDS(FpsDisplay)

  int _fpsCount = 0;
  float _currentAvgFPS = 0;
  float _deltaTime = 0;  // the usual length of a frame, in seconds
};

}  // namespace Varnholt
