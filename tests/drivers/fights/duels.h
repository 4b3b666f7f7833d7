/// A squad of three meets a boss on the island of the shrine.
#pragma once
#include <string>

class Testbed;

namespace Varnholt {

struct Duel {
  bool isWon = false;
  int seconds = 0, bossHealthLeft = 0;  // percent
  std::string hurtBy;

  /// As the scripted player of that testbed plays. The boss is as strong as its document says, the heroes have neither
  /// gear nor cards. Throws when it comes to no end, or when the boss does nothing for a while.
  static Duel Fight(Testbed& game, const std::string& boss, int heroLevel);
};

}  // namespace Varnholt
