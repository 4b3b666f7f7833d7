/*
 * Limits how often a walker gets a path and how many searches run at a time; High priority passes
 * both limits. CalculatePath starts a request or puts it in listAgentsData, from which OnFrame
 * starts the oldest as places come free. IESetDestination holds such a place in curNumAgent while
 * its path is pending.
 */
#include "game/combat/movement/path_finding_manager.h"

#include "engine/time/clock.h"

namespace Varnholt {

constexpr double clockRounding = 1e-6;  // exactly the delay is enough, however the frames added up

void PathFindingManager::CalculatePath(Mover& controller, Vec3 destination) {
  bool isUrgent = controller.priority == AgentPriority::High;
  if (!isUrgent) {
    if (IsTooSoon(controller)) return;
    // Noted only for requests that get through, so one that is dropped doesn't lengthen the wait.
    dictLastTime[&controller] = Time::Game();
  }
  if (isUrgent || curNumAgent < maxNumAgent)
    StartRoutine(IESetDestination(&controller, destination));
  else if (NavmeshAgentData* waiting = GetDataInList(controller))
    waiting->destination = destination;
  else
    listAgentsData.push_back({&controller, destination});
}

bool PathFindingManager::IsTooSoon(Mover& controller) {
  const double* last = dictLastTime.Find(&controller);
  return last && Time::Game() - *last + clockRounding < dictDelayTime.Get(controller.priority);
}

PathFindingManager::NavmeshAgentData* PathFindingManager::GetDataInList(const Mover& controller) {
  for (NavmeshAgentData& waiting : listAgentsData)
    if (waiting.controller == &controller) return &waiting;
  return nullptr;
}

void PathFindingManager::OnFrame() {
  while (curNumAgent < maxNumAgent && !listAgentsData.empty()) {
    NavmeshAgentData next = std::move(listAgentsData.front());
    listAgentsData.pop_front();
    StartRoutine(IESetDestination(next.controller, next.destination));
  }
}

Routine PathFindingManager::IESetDestination(Ref<Mover> controller, Vec3 destination) {
  // The walker may have gone or been switched off while it waited. Leaving before the count goes
  // up means no place is lost.
  if (!controller || !controller->node->IsActive() || !controller->IsControllerEnabled()) co_return;
  ++curNumAgent;
  controller->Agent()->SetDestination(destination);
  // A path takes one frame. What is pending then is a later request, which has a place of its own.
  if (controller->Agent()->IsPathPending()) co_await NextFrame();
  --curNumAgent;
}

}  // namespace Varnholt
