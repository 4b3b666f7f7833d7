/// How the backend says no, whatever is asked. An earlier try may have got through all the same.
#pragma once

namespace Qov {

constexpr int refused = 400;    // it keeps no such state, and grants no such wish, however often it is asked
constexpr int overtaken = 409;  // another device has signed in since, and goes on with the account

}  // namespace Qov
