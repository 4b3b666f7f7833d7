/*
 * Lets a developer act on the signed-in player through the backend that runs inside this game.
 * Each button passes one call to it, and the drop-down sets which network faults it plays. OnStart
 * must find that backend first, since the buttons use it without asking again.
 */
#include "server/operator_desk.h"

#include "engine/data/numbers.h"
#include "engine/ui/controls/drop_down.h"
#include "game/backend/qov_app.h"
#include "game/data/currency_type.h"
#include "server/backend.h"
#include "server/local_backend.h"

namespace Server {

namespace {

constexpr int gems = 50;
// Access tokens last 1 hour and refresh tokens 60 days, so a jump of 2 hours ends the former and
// leaves the latter good.
constexpr double hoursAhead = 2;  // more than a token lasts
/// Works, refuses, slow, offline.
constexpr Faults faults[] = {{}, {.refused = 1}, {.late = 1, .delay = 2000}, {.dropped = 1}};

Backend& Own() { return *LocalBackend::Running(); }
/// One that doesn't exist while nobody is signed in.
int64_t OwnPlayer() { return TextToNumber<int64_t>(QovApp::Instance().id).value_or(-1); }

}  // namespace

void OperatorDesk::OnStart() {
  // With every control below this node switched off, no button can reach Own(), which would
  // dereference null.
  if (!LocalBackend::Running()) {
    for (Control* control : node->GetAllInChildren<Control>()) control->SetInteractable(false);
    return;
  }
  // An option's number is its place in `faults`, so both must keep the same order. The present
  // choice is shown before the listener is added, so showing it sets nothing.
  mood->SetValue(int(std::ranges::find(faults, Own().GetFaults()) - faults));
  mood->changed.Add(this, [](int option) { Own().SetFaults(faults[option]); });
}

void OperatorDesk::GiveGems() {
  Own().GiveResources(OwnPlayer(), {{ItemCategory::Currency, int(CurrencyType::Gem), gems}});
}

void OperatorDesk::RaiseFirstHero() {
  if (QovApp::Instance().isLoggedIn)
    Own().ChangeProfile(OwnPlayer(), [](VnUserProfile& profile) { ++profile.heroes.at(0).level; });
}

void OperatorDesk::ShowMessage() { Own().ShowMessage(OwnPlayer(), "The islands get new shores tonight."); }
void OperatorDesk::ReloadRemoteValues() { Own().ReloadRemoteValues(); }
void OperatorDesk::LetTokensRunOut() { Own().PassTime(TimeSpan::FromHours(hoursAhead)); }
void OperatorDesk::PlayElsewhere() { Own().TellOfAnotherDevice(OwnPlayer()); }
void OperatorDesk::ForceToQuit() { Own().ShowMessage(OwnPlayer(), "We need the islands for a moment.", true); }

}  // namespace Server
