#pragma once
#include "engine/routines/task.h"
#include "engine/scenes/component.h"
#include "game/core/names.h"

namespace Engine {
class Animator;
}

namespace Varnholt {

class ModelView;

/// The player's team on its way around a small world, which turns below their feet. Once they can carry no more they
/// wait at their camp.
class ExpeditionSquad : public Component {
public:
  void March() { Go(1); }
  void Hurry() { Go(haste); }
  void Rest();

  void OnStart() override { BringTeam(); }
  void OnFrame() override;

private:
  void Go(float pace);
  void PitchCamp();
  Task<> BringTeam();
  void Lead(Animator& hero) const;
  bool IsWaiting() const { return pace == 0 && way == campAt; }

  Ref<ModelView> view;
  std::vector<Ref<Node>> places;  // of the heroes, the leader first
  Ref<Node> world, sky, camp;     // the sky goes slower
  float speed = 14;               // of the world, in degrees a second
  float haste = 1.8f;
  FIELDS(ExpeditionSquad, view, places, world, sky, camp, speed, haste)

  std::vector<Ref<Animator>> heroes;
  float pace = 1;    // 0: to the next camp, and no further
  float way = 0;     // in degrees of the world
  float campAt = 0;  // on that way
};

}  // namespace Varnholt
