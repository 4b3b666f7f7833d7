/*
 * Flies a projectile on a straight course and lays a swing over it. The course advances on its
 * own, so that swings don't add up.
 */
#include "game/monsters/harpies/curving_attack_box.h"

#include "engine/time/clock.h"

namespace Varnholt {

void CurvingAttackBox::InitOnSetData() {
  ArrowAttackBox::InitOnSetData();
  _straightPosition = node->Position();
  // A timer left from an earlier flight would end this one early.
  ieMove.Stop();
  ieMove = StartRoutine(IEDestroyAfterMaxTimeMove(timeAutoDestroy));
}

void CurvingAttackBox::OnFrame() {
  _straightPosition += node->Forward() * speed * Time::Frame();
  const float phase = float(Time::Game()) * frequency;
  const Vec3 aside = node->Right() * (amplitude * std::sin(phase));
  const Vec3 ahead = typeM == MoveType::Spiral ? node->Forward() * (amplitude * std::cos(phase)) : Vec3(0);
  node->SetPosition(_straightPosition + aside + ahead);
}

}  // namespace Varnholt
