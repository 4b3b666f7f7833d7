/// How much a player may send and keep: far more than anybody has who only plays. Beyond it the answer is 400, or one
/// player could keep all others waiting, and fill what they get to see.
#pragma once
#include "engine/data/value.h"

namespace Server {

using namespace Engine;

constexpr size_t mostEntries = 10'000;    // of any one list
constexpr size_t mostCompared = 2000;     // of one in which each entry is looked for among all others
constexpr size_t mostRaiders = 20;        // heroes in one raid
constexpr size_t longestReview = 10'000;  // bytes
constexpr size_t longestClaim = 100'000;  // of rewards
constexpr size_t longestId = 200;         // of a player or a phone

// Each throws a `Refusal`.

/// The body of a request; read before it takes anybody else's time.
Value ReadBody(std::string_view json);
void ExpectAtMost(size_t count, size_t most);
/// A member of a profile, as it would be kept.
void ExpectKeepable(std::string_view member, std::string_view json);

}  // namespace Server
