#pragma once
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Varnholt {

/// Gives the first hero of the squad to the tester on the same object, with legs to leap.
class TestedHero : public Component {
public:
  void OnFrame() override;

private:
  FIELDS(TestedHero)
};

/// A monster that goes for the squad, whoever puts it there.
class Recruit : public Component {
public:
  void OnStart() override;

private:
  FIELDS(Recruit)
};

/// Draws a fight that never was into the graph on the same object.
class GraphOfFight : public Component {
public:
  void OnStart() override;

private:
  FIELDS(GraphOfFight)
};

}  // namespace Varnholt
