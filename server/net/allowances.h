/// How often: far more than anybody does who only plays, and less than would fill the disk, or the time of all others.
/// Beyond it the answer is 429, which a phone takes for "later".
#pragma once
#include <map>
#include <mutex>

#include "engine/format/date_time.h"

namespace Server {

using namespace Engine;

enum class Allowance {
  Bytes,           // that a player sends, and is answered
  Room,            // that the store needs more for a player
  RoomForAddress,  // the same for all that is beyond the room of its players; new ones have little yet
  SignIns,         // of a player
  NewAccounts,     // from one address, behind which half a city may be
  Gears,           // new pieces for a player
  PaidDefences,    // raids that bring something to the one who was raided
};

/// What was taken of each. A restart forgets it.
class Allowances {
public:
  /// False, and nothing is taken, where too little is left. Less than nothing gives back.
  bool Take(Allowance what, const std::string& whose, DateTime now, double amount = 1);
  /// The same as a refusal.
  void Expect(Allowance what, const std::string& whose, DateTime now, double amount = 1);
  /// Nothing is left for now.
  void TakeAll(Allowance what, const std::string& whose, DateTime now);

private:
  struct Taken {
    double amount = 0;
    DateTime at;
  };
  Taken& Find(Allowance what, const std::string& whose, DateTime now);
  void ForgetOld(DateTime now);

  std::mutex lock;
  std::map<std::pair<Allowance, std::string>, Taken> taken;
  size_t mostKept = 10'000;
};

}  // namespace Server
