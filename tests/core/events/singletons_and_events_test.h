/*
 * Holds the components that the test registers and posts to: two kinds of single instance and a
 * witness that can fail or bring in another listener.
 */
#pragma once
#include "game/core/events/event_dispatcher.h"
#include "game/core/singleton.h"

namespace Varnholt {

struct Treasury : Singleton<Treasury> {
  FIELDS(Treasury)
};
struct Watchtower : FastSingleton<Watchtower> {
  FIELDS(Watchtower)
};
struct Witness : Component {
  void See(const int& amount) {
    seen.push_back(amount);
    if (also) EventDispatcher::RegisterListener(EventID::SpendGold, also.Get(), &Witness::See);
    // Cleared so that later posts don't register it again.
    also = nullptr;
    if (refuses) throw std::runtime_error("refused");
  }
  std::vector<int> seen;
  bool refuses = false;
  Ref<Witness> also;
  FIELDS(Witness)
};

}  // namespace Varnholt
