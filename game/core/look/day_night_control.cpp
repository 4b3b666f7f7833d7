/*
 * Sends the blend of a material to and fro, with timeCounter as its place on the way. OnFrame
 * moves it on until timeLerp is reached, and after a rest ResetBlend starts the opposite way.
 */
#include "game/core/look/day_night_control.h"

#include "engine/random/random.h"
#include "engine/time/clock.h"
#include "engine/ui/image_view.h"

namespace Varnholt {

constexpr const char* blendParameter = "_BlendValue";
constexpr float firstRest = 5;  // seconds

void DayNightControl::OnStart() {
  matSet = dayNightMaterialXmas;
  imgBg->SetMaterial(matSet);
  imgBg->SetSprite(xmagBg);
  isResting = true;
  float begin = engineRandom.Float(0, 1);
  matSet->SetFloat(blendParameter, begin);
  // The counter has to match the random blend: 0.25 of 600 frames gives 150, so 450 remain.
  timeCounter = begin * timeLerp;
  After("EndRest", firstRest);
}

void DayNightControl::OnFrame() {
  if (isResting) return;
  timeCounter += Time::Scale();
  float way = std::min(timeCounter / timeLerp, 1.0f);
  // The way back counts down from 1, so the turn makes no jump.
  matSet->SetFloat(blendParameter, isDayToNight ? way : 1 - way);
  if (timeCounter < timeLerp) return;
  isResting = true;
  After("ResetBlend", timeRest);
}

void DayNightControl::ResetBlend() {
  timeCounter = 0;
  isResting = false;
  isDayToNight = !isDayToNight;
}

}  // namespace Varnholt
