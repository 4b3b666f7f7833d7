/// Warnings that a skill switches on. Most are made of particles.
#pragma once
#include "engine/graphics/renderer.h"
#include "engine/particles/particles.h"
#include "game/core/names.h"

namespace Varnholt {

/// Glows where a shell will come down.
class MortalAOEIndicator : public Component {
public:
  /// The whole marker goes after that time.
  void ShowRedGrow(float lifetime);
  Routine SetTimeShowRedGrow(float time);

private:
  void Remove() { Destroy(node); }

  Ref<Particles> redGrow;  // on an inactive child
  FIELDS(MortalAOEIndicator, redGrow)
  METHODS(MortalAOEIndicator, Remove)
};

/// Its skill switches it on for each use, and it switches itself off.
class BaseVFXIndicator : public Component {
public:
  std::function<void()> onComplete;
  float timeIndicator = 1;       // seconds
  float timeCallOnComplete = 0;  // 0: when those are over

  void CallOnCompleteDelay();
  void CallOnComplete();
  void Hide() { node->SetActive(false); }

  void OnFrame() override;
  /// An end that is left over would cut the next warning short.
  void OnDisable() override { CancelCalls(); }

protected:
  /// Stretches the lives of the particles on its first two children, the second's by that much more, and begins.
  void Warn(float secondLonger = 0);

private:
  std::vector<Ref<MeshRenderer>> marks;  // on the ground; they fill up meanwhile
  FIELDS(BaseVFXIndicator, timeIndicator, timeCallOnComplete, marks)
  METHODS(BaseVFXIndicator, CallOnComplete, Hide)

  std::vector<Range> authoredLifetimes;
  double begunAt = 0, fullAt = 0;  // game time
};

class VFX_Lich_Beam_Indicator : public BaseVFXIndicator {
public:
  void OnEnable() override { Warn(); }
  FIELDS(VFX_Lich_Beam_Indicator)
};

class VFX_Lich_Poison_Indicator : public BaseVFXIndicator {
public:
  void OnEnable() override { Warn(); }
  FIELDS(VFX_Lich_Poison_Indicator)
};

class VFX_Lich_Slash_Indicator : public BaseVFXIndicator {
public:
  void OnEnable() override { Warn(0.15f); }
  FIELDS(VFX_Lich_Slash_Indicator)
};

/// Only marks, such as a slice of a circle.
class SliceIndicator : public BaseVFXIndicator {
public:
  void OnEnable() override { CallOnCompleteDelay(); }
  FIELDS(SliceIndicator)
};

}  // namespace Varnholt
