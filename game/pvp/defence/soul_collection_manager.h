#pragma once
#include "game/core/singleton.h"
#include "game/data/shared_types.h"

namespace Varnholt {

/// A soul that a raider left on the player's island.
struct SoulData {
  std::string id;
  int amount = 0;
  Vec3 position{0};
  int idFlag = 0, ghostType = 0;  // the latter is the hero's id
};

/// What is known of those that nobody has collected yet.
class SoulCollectionManager : public Singleton<SoulCollectionManager> {
public:
  std::vector<SoulData> dataCache;

  Task<std::vector<SoulData>> LoadSoul();
  /// As loaded at the start, for as long as that is recent.
  Task<std::vector<SoulData>> GetListSoulCache();
  const SoulData* Find(const std::string& id) const;
  /// Brings the souls into the wallet. False when the backend refuses, or there is no such record.
  Task<bool> ClaimSoul(std::string id);

  void OnStart() override;

private:
  float cacheTime = 0, timeCache = 20;  // seconds of a running game
  FIELDS(SoulCollectionManager, cacheTime, timeCache)

  Task<> PayEarlier();
  static void Pay(const std::string& id);
  Set<std::string> claimed;  // or about to be: a list that was asked for earlier still has them
};

}  // namespace Varnholt
