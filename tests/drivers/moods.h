/// How the world around the game behaves: the stand-ins of other companies' services, the network, the backend. Moods
/// can be set while the game is closed, and hold for all its later starts.
///
///   SERVICE                                   HOW (the first is the usual one)
///   ads, account-sign-in, social-network, ... works, refuses, dawdles, away: every one of `AllServices`
///   ads                                       also left-early, none-there; one that refuses fails to show what it has
///   payment                                   also cancelled, later, loses-answers: the money moves unheard
///   backend                                   works, refuses, dawdles, away
///   network                                   works, refuses, dawdles, away, loses-answers, flaky: also out of order
///   maintenance                               off, on
///   remote values                             they count from the next fetch on
///   app                                       current, old
///   first-hero                                given, chosen
///   owner                                     own, Ada, Ben: whose accounts are on the phone
#pragma once
#include "game/core/names.h"

class Testbed;

namespace Varnholt {

/// Throws, and names the choices, when there is no such mood.
void SetMood(Testbed& game, const std::string& service, const std::string& how);
/// As if it had been published.
void SetRemoteValue(Testbed& game, const std::string& key, const std::string& value);

}  // namespace Varnholt
