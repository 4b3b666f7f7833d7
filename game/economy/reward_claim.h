#pragma once
#include "engine/events/callback.h"
#include "engine/routines/task.h"
#include "game/data/game_resource.h"

namespace Engine {
class Rectangle;
}

namespace Varnholt {

/// The one road of everything that is claimed: the rewards are made ready, which may take a while, and then it is
/// marked and paid in one stretch. Meanwhile no second claim of that name begins.
struct RewardClaim {
  std::string name;
  std::vector<GameResource> rewards;
  std::string location, event;  // for the reports
  /// Asks a last time, takes the price if there is one, and marks it. False when it has been claimed elsewhere or can't
  /// be paid any more: then everything stays as it is. The screen may be gone by then, and the day be another: a claim
  /// belongs to the day of its tap, and is paid without marking anything of the next one.
  std::function<bool()> take;
  /// What it is for, with its day or season, where it can be had only once: `GainFor`.
  std::string gain;
};

/// What the player got; none when nothing was marked and nothing paid. A failure has been told by then.
Task<std::optional<std::vector<GameResource>>> PayClaim(RewardClaim claim);
/// From the tap until it is paid or has failed. Whoever asks whether something can be claimed asks this, too.
bool IsBeingClaimed(const std::string& name);

/// Shows what came, after whatever list is open. When the player closes it `onClosed` runs, and the currencies fly from
/// there to their counters. Where that place has gone by then, the player is elsewhere: no list comes, only `onClosed`.
void ShowClaimed(const std::vector<GameResource>& rewards, const Ref<Rectangle>& from, Callback<> onClosed,
                 std::vector<std::string> features = {});

}  // namespace Varnholt
