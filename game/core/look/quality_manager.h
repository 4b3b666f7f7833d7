#pragma once
#include "game/core/singleton.h"

namespace Varnholt {

struct QualityLevel {
  int vram = 0;                // MB of video memory that a device needs for it
  bool enableShadows = false;  // with outlines and smooth edges
  bool enableOutline = false;  // without, the device counts as a weak one: plain light, and painted shadows
  FIELDS(QualityLevel, vram, enableShadows, enableOutline)
};

/// Chooses how well the game is drawn: as the player wants it, else as the memory of the device allows.
class QualityManager : public Singleton<QualityManager> {
public:
  std::vector<QualityLevel> levels;  // as the remote values list them
  bool isDoneInit = false;

  void OnWake() override;
  /// None until one is chosen.
  const std::optional<QualityLevel>& GetQualityLevel() const { return level; }
  bool IsLowDevice() const { return level && !level->enableOutline; }

  void SwitchQualityByVram(int vram);
  /// Counted from the best level, and remembered.
  void SwitchQualityByLevel(int quality);

private:
  Task<> ChooseOnceLoaded();

  std::vector<QualityLevel> sorted;
  std::optional<QualityLevel> level;
  FIELDS(QualityManager)
};

}  // namespace Varnholt
