/// How the backend says no, whatever is asked. An earlier try may have got through all the same.
#pragma once

namespace Qov {

constexpr int refused = 400;    // it keeps no such state, and grants no such wish, however often it is asked
constexpr int noTicket = 403;   // more of what it takes were spent today than a player can have
constexpr int tooOften = 429;   // too much comes from there just now; nothing has happened
constexpr int overtaken = 409;  // another device has signed in since, and goes on with the account

}  // namespace Qov
