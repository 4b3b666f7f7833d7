#pragma once
#include "game/core/singleton.h"
#include "game/data/game_resource.h"

namespace Varnholt {

struct VnUserProfile;

/// The wallet: every currency that the player gains or spends goes through it. `location` and the event beside it tell
/// the reports where and why. Every amount stays between 0 and the largest `int`, also where the profile says that the
/// player owes some.
class CurrencyManager : public Singleton<CurrencyManager> {
public:
  bool isInitialized = false;  // filled from the profile

  void Setup(const VnUserProfile& profile);
  /// After the backend changed the profile; counters show what is new.
  void ReloadProfile(const VnUserProfile& profile);

  /// Also takes away, down to 0 where less is held. League and adventure points are not kept here: they
  /// succeed and change nothing, unless they come in a list.
  bool AddCurrency(CurrencyType type, int amount, const std::string& location, const std::string& eventIc,
                   bool doLogEvent = true);
  bool AddListCurrency(const std::vector<GameResource>& listReward, const std::string& location,
                       const std::string& eventIc);
  /// What every device gives by itself with time, as energy. Where two have, it counts once.
  bool AddByItself(CurrencyType type, int amount);
  /// False, and nothing changes, when there is not enough of everything. `action` is for the server's log.
  bool RemoveCurrency(CurrencyType type, int amount, const std::string& location, const std::string& eventOc,
                      const std::string& action = "", bool doLogEvent = true);
  bool RemoveListCurrency(const std::vector<GameResource>& listReward, const std::string& location,
                          const std::string& eventOc);

  /// Nobody has enough of a currency that the wallet has never seen, not even of none.
  bool HasEnoughCurrency(CurrencyType type, int amount) const;
  int GetCurrencyAmount(CurrencyType type) const { return currencyData.Get(type); }

private:
  /// Tells what has changed.
  std::vector<CurrencyType> Load(const VnUserProfile& profile);
  void FollowProfile(const std::vector<GameResource>& items, int sign, const std::string& reason);
  void ShowAmount(CurrencyType type);
  void PostSpendEvent(CurrencyType type, int amount);
  void TellChange();

  Map<CurrencyType, int> currencyData;
  FIELDS(CurrencyManager, currencyData)
};

}  // namespace Varnholt
