#include "tests/drivers/moods.h"

#include "engine/files/device.h"
#include "engine/services/marketing.h"
#include "engine/services/payment.h"
#include "engine/services/remote_values.h"
#include "engine/services/sign_in.h"
#include "server/backend.h"
#include "tests/drivers/choice.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

using Server::Faults;

constexpr int dawdling = 2000;      // milliseconds
constexpr float transferTime = 20;  // seconds
constexpr double flakiness = 0.1;   // for each way in which a request may go wrong

struct Mood {
  std::string service, how;
  /// The first mood of a service undoes all its others, but for what they add to the faults of requests.
  std::function<void(Faults& faults)> set = [](Faults&) {};
};

auto Pretend(const char* key, const char* value) {
  return [=](Faults&) { RemoteValues::Get().pretended[key] = value; };
}
auto Owner(const char* name) {
  return [=](Faults&) { SetPhoneOwner(name); };
}
void Dawdle(Faults& faults) { faults.late = 1, faults.delay = dawdling; }
void Drop(Faults& faults) { faults.dropped = 1; }
// Raises each rate to at least 0.1 and never lowers one: with the backend `away`, `dropped` stays
// at 1 whichever of the two moods is applied first.
void Flake(Faults& faults) {
  for (double* fault : {&faults.dropped, &faults.lost, &faults.cut, &faults.belated})
    *fault = std::max(*fault, flakiness);
}

std::vector<Mood> AllMoods() {
  std::vector<Mood> moods;
  for (Service* service : AllServices()) {
    std::string name = service->Name();
    // Spaces become hyphens, so that the name is a single word in a step.
    std::ranges::replace(name, ' ', '-');
    // `works` has to stay first, because ApplyMoods runs the first mood of a service to undo the
    // others.
    for (auto [how, mood] : {std::pair("works", ServiceMood::Works),
                             {"refuses", ServiceMood::Refuses},
                             {"dawdles", ServiceMood::Slow},
                             {"away", ServiceMood::Offline}})
      moods.push_back({name, how, [service, mood](Faults&) { service->mood = mood; }});
  }
  // An entry may share both names with one made above; ApplyMoods then runs the two of them. The
  // first entry of each service here is its reset too. `none-there` also drops the ads already
  // loaded, which refusing alone would leave in place.
  const Mood others[] = {
      {"ads", "works", [](Faults&) { AdMediation::Get().playerSkips = false; }},
      {"ads", "left-early", [](Faults&) { AdMediation::Get().playerSkips = true; }},
      {"ads", "none-there",
       [](Faults&) { AdMediation::Get().mood = ServiceMood::Refuses, AdMediation::Get().DropLoaded(); }},
      {"payment", "works", [](Faults&) { Payment::Get().playerCancels = false, Payment::Get().secondsUntilPaid = {}; }},
      {"payment", "cancelled", [](Faults&) { Payment::Get().playerCancels = true; }},
      {"payment", "later", [](Faults&) { Payment::Get().secondsUntilPaid = transferTime; }},
      {"payment", "loses-answers", [](Faults&) { Payment::Get().secondsUntilPaid = 0; }},
      {"backend", "works"},
      {"backend", "refuses", [](Faults& faults) { faults.refused = 1; }},
      {"backend", "dawdles", Dawdle},
      {"backend", "away", Drop},
      {"network", "works", [](Faults&) { Device::SetReachability(std::nullopt); }},
      {"network", "refuses", Drop},  // while the phone believes that it has one
      {"network", "dawdles", Dawdle},
      {"network", "away", [](Faults&) { Device::SetReachability(Device::Reachability::None); }},
      {"network", "flaky", Flake},
      {"network", "loses-answers", [](Faults& faults) { faults.lost = 1; }},
      {"maintenance", "off"},
      {"maintenance", "on", Pretend("maintainance", "true")},
      {"app", "current"},
      {"app", "old", Pretend("minVersion", "999.0")},
      {"first-hero", "given"},
      {"first-hero", "chosen", Pretend("isCanChoseHeroOnstart", "true")},
      {"owner", "own", Owner("")},
      {"owner", "Ada", Owner("Ada")},
      {"owner", "Ben", Owner("Ben")},
  };
  moods.insert(moods.end(), std::begin(others), std::end(others));
  return moods;
}

struct ChosenMoods {
  Map<std::string, std::string> hows, remoteValues;
};

void ApplyMoods(Testbed& game) {
  const ChosenMoods& chosen = game.Kept<ChosenMoods>();
  // Starts over from the values set one by one, which clears what an earlier mood pretended. That
  // is why `off`, `current` and `given` need no function. Moods are applied afterwards, so they
  // win over a single value with the same key.
  RemoteValues::Get().pretended = chosen.remoteValues;
  if (chosen.hows.IsEmpty()) return;  // a start needn't wait for the backend then
  const std::vector<Mood> moods = AllMoods();
  // Without a seed among the options it is 1, not a random number.
  Faults faults{.seed = uint32_t(game.options.seed.value_or(1))};
  // Each service is first reset, then given its mood. Going from `cancelled` to `later`, payment
  // runs `works`, which takes back the cancelling, and then sets the time until it is paid.
  for (const auto& [service, how] : chosen.hows)
    for (const std::string& each : {Chosen(moods, &Mood::service, service, "service").how, how})
      for (const Mood& mood : moods)
        if (mood.service == service && mood.how == each) mood.set(faults);
  game.Backend().SetFaults(faults);
}

}  // namespace

void SetMood(Testbed& game, const std::string& service, const std::string& how) {
  std::vector<Mood> moods = AllMoods();
  // Called just for its complaint about an unknown service. Without it the list below would be
  // empty, and the error would speak of moods instead.
  Chosen(moods, &Mood::service, service, "service");
  std::erase_if(moods, [&](const Mood& mood) { return mood.service != service; });
  // The right side is evaluated first, so an unknown mood throws before anything is recorded.
  game.Kept<ChosenMoods>().hows[service] = Chosen(moods, &Mood::how, how, "mood").how;
  ApplyMoods(game);
}

void SetRemoteValue(Testbed& game, const std::string& key, const std::string& value) {
  // The key isn't compared with any list, so a misspelt one is recorded like the others.
  game.Kept<ChosenMoods>().remoteValues[key] = value;
  ApplyMoods(game);
}

static const AtEveryStart moodsHold(ApplyMoods);
static const StepForm moodStep("mood SERVICE HOW",
                               "a stand-in, the network or the backend works, refuses, dawdles, is away",
                               [](Testbed& game, const Step& step) { SetMood(game, step.texts[0], step.texts[1]); });
static const StepForm remoteValueStep("remote-value KEY VALUE", "the game gets it with its next fetch",
                                      [](Testbed& game, const Step& step) {
                                        SetRemoteValue(game, step.texts[0], step.texts[1]);
                                      });

}  // namespace Varnholt
