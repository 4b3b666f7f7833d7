/// Rewards that the backend grants when it is asked. The game may die between its word and the pay, so each claim is
/// noted in the profile before it is sent, and stays there until it is paid: at once, or by a later run of the game.
#pragma once
#include "engine/base/map.h"
#include "engine/routines/task.h"
#include "game/backend/http/service_result.h"

namespace Qov::UnpaidClaims {

using Notes = Map<std::string, std::string>;  // by the claim: whatever it takes to pay it
/// Before the name of a claim whose rewards are rolled, but which the backend can't have heard yet.
inline const std::string unsent = "unsent ";

/// Ends when the player's file has them: only then may the backend hear of it.
Task<> Note(Notes claims);
bool IsNoted(const std::string& claim);
/// What was noted. Whoever gets it pays, without a wait in between; there is none when somebody else has.
std::optional<std::string> Take(const std::string& claim);
/// Those whose names begin so.
Notes OfKind(std::string_view kind);
/// The backend has heard it, and says no however often it is asked.
bool IsRefused(const ServiceResult<>& answer);

using Answer = ServiceResult<EmptyServiceResponse>;
/// Notes them before it asks. A refusal takes the notes back: unless it may be because an earlier try got through.
Task<Answer> Claim(Notes claims, std::function<Task<Answer>()> ask);

}  // namespace Qov::UnpaidClaims
