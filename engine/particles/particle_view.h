/// Shows the effect on its object on a canvas instead of in the world.
#pragma once
#include "engine/particles/particles.h"
#include "engine/ui/graphic.h"

namespace Engine {

class ParticleView : public Graphic {
public:
  /// Canvas units to a metre of the effect.
  float Scale() const { return scale; }
  void SetScale(float unitsPerMetre);
  /// What flies is gone.
  void Clear();

  void Draw(DrawList& list) override;
  void OnWake() override;
  void OnLate() override;

private:
  float scale = 100;
  FIELDS(ParticleView, scale)
  METHODS(ParticleView, SetScale, Clear)

  bool wasEmpty = true;
};

}  // namespace Engine
