/*
 * Turns the world below the team and moves the camp with it. Everything hangs on `way`, the angle
 * walked so far: OnFrame advances it, and world, sky and camp are set from it. Resting doesn't
 * stop the team at once but lets it walk on to a camp.
 */
#include "game/home/expedition/expedition_squad.h"

#include "engine/animation/animator.h"
#include "engine/time/clock.h"
#include "game/core/widgets/model_view.h"
#include "game/data/heroes/hero_collection_db.h"
#include "game/data/heroes/hero_collection_service.h"
#include "game/data/service_container.h"

namespace Varnholt {

constexpr float outOfSight = 40;  // degrees from the squad
constexpr float skyPart = 0.35f;  // of the way

void ExpeditionSquad::Go(float nextPace) { pace = nextPace; }

void ExpeditionSquad::Rest() {
  pace = 0;
  if (!camp->IsActive()) PitchCamp();
}

/// Whoever looks in later finds them there.
void ExpeditionSquad::PitchCamp() {
  // A team that hasn't set out finds the camp at its feet. At 100 degrees it is pitched at 140,
  // out of sight, and they walk up to it.
  campAt = way > 0 ? way + outOfSight : 0;
  camp->SetLocalDegrees({0, 0, -campAt});
  camp->SetActive(true);
}

void ExpeditionSquad::OnFrame() {
  // Taken before the step, so that a camp reached in this very step still stops them. One already
  // passed does not: with the camp at 140 and the team at 150, they walk on until it is hidden
  // beyond 180, and Rest pitches the next one 40 degrees ahead.
  const bool isCampBehind = way > campAt;
  way += speed * Time::FrameUnscaled() * (pace > 0 ? pace : 1);
  if (pace == 0 && !isCampBehind) way = std::min(way, campAt);
  if (way > campAt + outOfSight) camp->SetActive(false);
  if (pace == 0) Rest();
  world->SetLocalDegrees({0, 0, way});
  sky->SetLocalDegrees({0, 0, way * skyPart});
  for (const Ref<Animator>& hero : heroes) Lead(*hero);
}

void ExpeditionSquad::Lead(Animator& hero) const {
  hero.SetBool("Running", !IsWaiting());
  hero.SetSpeed(std::max(pace, 1.0f));
}

Task<> ExpeditionSquad::BringTeam() {
  const HeroList team = ServiceContainer::instance->heroCollectionDataManagementService->GetTeamDataNotNull();
  for (size_t i = 0; i < std::min(team.size(), places.size()); ++i) {
    const int id = team[i]->id;
    if (!HeroCollectionDB::instance->CheckHeroExist(id)) continue;
    const Ref<Node> model = co_await HeroCollectionDB::OrNone(HeroCollectionDB::instance->GetHeroManagementRef(id));
    // The squad may have been destroyed while the model was loading.
    if (!IsAlive()) co_return;
    if (!model) continue;
    heroes.push_back(view->Put(*model, *places[i])->Get<Animator>());
    heroes.back()->PlayState(IsWaiting() ? "Idle" : "Run");
  }
}

}  // namespace Varnholt
