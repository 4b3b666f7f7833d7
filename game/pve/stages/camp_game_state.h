#pragma once
#include "game/pve/stages/pve_game_state.h"

namespace Varnholt {

class BaseHeroController;

/// A rest between two fights: the heroes stand around a fire, and going on brings a shard of one of them.
class CampGameState : public PVEGameState {
public:
  static constexpr float MIN_TIME_STAY = 4.5f, MAX_TIME_STAY = 6;  // seconds between two poses

protected:
  Task<> InitState() override;
  Task<> SetSpawnPos() override;

private:
  void BeginRest();
  Routine IEStay(Ref<BaseHeroController> hero);
  void OnReceiveHeroSharp();
  void OnPassRound();
  void Leave();

  Ref<Node> campfire;
  std::vector<Ref<Node>> heroPoints;  // a seat for each place in the squad
  FIELDS(CampGameState, campfire, heroPoints)
  METHODS(CampGameState, Leave)
};

}  // namespace Varnholt
