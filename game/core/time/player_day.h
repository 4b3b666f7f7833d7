/// Which day it is for the player. All who count days ask here, and nobody else looks at a date.
///
/// A day begins at midnight where the player lives: in the time zone that it is counted in, which the profile keeps.
/// - Days only go forward: one that has begun is never left for an earlier one.
/// - A change of the phone's time zone begins no day. Whoever flies west takes the new zone along at once, and the day
///   goes on until midnight there. Whoever flies east does so where it is the same date there, else with the next
///   midnight of the old zone. So what a journey wins or loses, the way back gives back, and no number of changes ever
///   adds a day.
/// - It stands on the game's clock, which turning the phone's doesn't move.
#pragma once
#include "engine/format/date_time.h"
#include "game/core/names.h"

namespace Varnholt::PlayerDay {

/// The day of the year, as stored numbers know it. It differs from theirs once their day is over.
int Today();
/// The same as a number that never comes again, in days since year 1.
int Number();
/// Its date, and that with the time of day on the player's watch: within today, also on the way.
DateTime Date();
DateTime Watch();
/// When that watch shows a time: UTC, for countdowns.
DateTime ToUtc(const DateTime& onWatch);
/// When the next day begins. UTC.
DateTime Tomorrow();
/// Keeps it in the profile, once the clock has its time. `QuestController` does so every second, after it has told
/// everybody of a new day.
void Keep();

}  // namespace Varnholt::PlayerDay
