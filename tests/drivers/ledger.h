#pragma once
#include <map>

#include "game/data/shared_types.h"

class Testbed;

namespace Varnholt {

/// What somebody owns who tends heroes, gear and an island.
struct Holdings {
  struct Hero {
    int level = 0, limitBreaks = 0;
    bool isTraining = false, isStoryRead = false;
    bool operator==(const Hero&) const = default;
  };
  struct Gear {
    int model = 0, level = 0, limitBreaks = 0;
    GearMergeRarity merged = GearMergeRarity::Common;
    bool operator==(const Gear&) const = default;
  };
  std::map<int, int64_t> wallet;  // all of these by their ids
  std::map<int, Hero> heroes;
  std::map<int, Gear> gear;
  std::map<int, bool> trainingSlots;
  std::map<int, int> buildings;  // and the kind of each
  int castleLevel = 0;
  std::map<std::string, bool> followed;  // channels elsewhere, each of which pays once
  int refills = 0, dayOfRefills = 0;     // of energy, that were bought for gems on that day
  bool operator==(const Holdings&) const = default;

  static Holdings OfPlayer();
  /// What the wallet holds once this has become of it, by the tables: whatever else it brought is missing.
  std::map<int, int64_t> WalletAfter(const Holdings& next) const;
};

/// Empty when every hero wears only what the player has.
std::string WornByMistake();

/// Keeps the books after every frame while its owner plays: each level, merge, scrap and building has to have moved
/// just what it costs or brings, and no hero may wear what is gone. Throws a `Problem` about the first thing that
/// doesn't add up.
class Ledger {
public:
  /// The books are open while `isOpen` says so, and begin anew each time.
  Ledger(Testbed& game, bool (*isOpen)());
  ~Ledger();

private:
  void Check();

  Testbed& game;
  bool (*isOpen)();
  std::function<void()> othersAfterFrame;
  std::optional<Holdings> before;
};

}  // namespace Varnholt
