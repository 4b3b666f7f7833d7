/*
 * Scales the squad's speeds by a growing bonus and works out where each hero stands around the
 * middle. IncreaseSpeed reckons from the speeds that Clone records, so it has to be called on a
 * clone; elsewhere they are 0.
 */
#include "game/heroes/squad/character_group_config.h"

#include "game/heroes/base_hero_controller.h"
#include "game/heroes/moving_vfx.h"
#include "game/heroes/squad/character_group_controller.h"

namespace Varnholt {

constexpr float looksFastAbove = 0.1f;

CharacterGroupConfig* CharacterGroupConfig::Clone() const {
  CharacterGroupConfig* copy = Engine::Clone(*this);
  copy->originSpeed = speed;
  copy->originReturnSpeed = returnSpeed;
  return copy;
}

void CharacterGroupConfig::IncreaseSpeed(float buffSpd) {
  // Bonuses add up and don't multiply: with a speed of 4, two of 0.3 stop at 0.5 and give 6.
  currBuffSpeedStack = std::clamp(currBuffSpeedStack + buffSpd, 0.0f, MAX_BUFF_SPEED_STACK);
  speed = originSpeed * (1 + currBuffSpeedStack);
  returnSpeed = originReturnSpeed * (1 + currBuffSpeedStack);
  if (!CharacterGroupController::instance) return;
  for (const auto& hero : CharacterGroupController::instance->ListHeroesAll())
    hero->SetMovingSpeedVfx(currBuffSpeedStack > looksFastAbove ? SPEED_TYPE::FAST : SPEED_TYPE::MEDIUM);
}

Vec3 CharacterGroupConfig::CalculateFormationPosition(int total, int index) const {
  // Degrees turned from straight ahead, by index. Four heroes fill the front, both sides, then the
  // rear.
  constexpr float triangle[] = {0, 150, 210}, diamond[] = {0, 90, 270, 180};
  const FormationData& formation = formationsData.at(total - 1);
  if (total == 2) return index == 0 ? -right : right;
  float degrees = 0;
  if (total == 1) degrees = formation.startAngle;
  if (total == 3 && index < total) degrees = triangle[index];
  if (total == 4 && index < total) degrees = diamond[index];
  return TurnAbout(up, degrees) * forward * formation.distanceFromCenter;
}

}  // namespace Varnholt
