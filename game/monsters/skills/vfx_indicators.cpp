/*
 * Times warnings and calls back when they are due. CallOnCompleteDelay sets the beginning and the
 * end in game time, OnFrame turns them into a fill from 0 to 1, and Warn first stretches the
 * particles to match.
 */
#include "game/monsters/skills/vfx_indicators.h"

#include "engine/time/clock.h"

namespace Varnholt {

constexpr float warningLingers = 1;  // seconds

void MortalAOEIndicator::ShowRedGrow(float lifetime) {
  redGrow->SetLifetime(lifetime);
  redGrow->node->SetActive(true);
  After("Remove", lifetime);
}

Routine MortalAOEIndicator::SetTimeShowRedGrow(float time) {
  co_await Seconds(time);
  redGrow->node->SetActive(true);
}

void BaseVFXIndicator::Warn(float secondLonger) {
  for (int i = 0; i < 2; ++i) {
    Particles& particles = *node->Child(i)->Get<Particles>();
    // Stored on the first use only, so that later ones stretch the authored life and not the last
    // result: 2 seconds at a factor of 1.5 give 3 each time, not 4.5 the second time.
    if (i == int(authoredLifetimes.size())) authoredLifetimes.push_back(particles.Lifetime());
    const float factor = timeIndicator + (i == 1 ? secondLonger : 0);
    particles.SetLifetime(authoredLifetimes[i] * factor);
  }
  CallOnCompleteDelay();
}

void BaseVFXIndicator::OnFrame() {
  static const Parameter FILL_PROPERTY("_FillAmount");
  ParameterValues values;
  values.SetFloat(FILL_PROPERTY, float(std::clamp((Time::Game() - begunAt) / (fullAt - begunAt), 0.0, 1.0)));
  for (const Ref<MeshRenderer>& mark : marks) {
    mark->SetEnabled(Time::Game() < fullAt);
    mark->SetValues(values);
  }
}

void BaseVFXIndicator::CallOnCompleteDelay() {
  begunAt = Time::Game(), fullAt = begunAt + timeIndicator;
  // Sets the marks at once, so that they don't show the fill of the last use until the next frame.
  OnFrame();
  After("CallOnComplete", timeCallOnComplete == 0 ? timeIndicator : timeCallOnComplete);
  After("Hide", timeIndicator + warningLingers);
}

void BaseVFXIndicator::CallOnComplete() {
  // A copy is called, as the callback may replace onComplete while it runs.
  if (auto tell = onComplete) tell();
}

}  // namespace Varnholt
