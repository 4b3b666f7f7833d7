#pragma once
#include "engine/particles/particles.h"
#include "game/core/names.h"

namespace Varnholt {

class Assassin;

/// A sphere around an assassin, on a child of it: a hero who enters brings it out of hiding, in a puff of smoke.
class StealthRange : public Component {
public:
  /// Once, until it is reset.
  void Appear();
  void Reset() { outOfStealth = false; }

  void OnWake() override;
  void OnEnable() override;
  void OnContactEnter(Collider& other) override;

private:
  Ref<Particles> smokeVFX;
  bool canAppear = true;  // otherwise only its blow and its death show it
  FIELDS(StealthRange, smokeVFX, canAppear)

  Ref<Assassin> assassin;
  bool outOfStealth = false;
};

}  // namespace Varnholt
