#pragma once
#include "engine/routines/task.h"
#include "game/core/names.h"

namespace Varnholt {

enum class CurrencyType : int;

/// What it takes to enter a battle, in every mode: energy, a ticket, or a video in its place. It is noted in the very
/// save that takes it, and is spent when the fight begins. When no fight comes of it, it comes back: with the way home,
/// or when the game starts again.
namespace BattleFee {

/// False, and nothing changes, when there is not enough.
bool Pay(CurrencyType type, int amount, const std::string& location, const std::string& event);
/// A video was watched in place of a ticket. Ends when that can't get lost any more.
Task<> PayWithVideo(CurrencyType ticket);
/// The fight begins.
void Spend();
/// No fight will come of it.
void GiveBack();

}  // namespace BattleFee

}  // namespace Varnholt
