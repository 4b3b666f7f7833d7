/*
 * Keeps a copy of the player's currency amounts beside the profile and passes gains and spendings
 * to whoever must know. A change goes first to the inventory service, which may refuse it; only
 * then does `FollowProfile` log it and take the new amounts over from the profile. Counters,
 * reports, local totals and events come after that, because they must show the new state. `Setup`
 * or `ReloadProfile` has to bring in amounts that changed in the profile by another way.
 */
#include "game/economy/currency_manager.h"

#include "engine/base/log.h"
#include "engine/data/json.h"
#include "engine/files/preferences.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/named_gains.h"
#include "game/backend/sync/server_log_ingression.h"
#include "game/core/analytics/resource_report.h"
#include "game/core/events/event_dispatcher.h"
#include "game/core/events/game_event_manager.h"
#include "game/data/balance.h"

namespace Varnholt {

using Qov::QovApp;
using Qov::ServerLogIngression;

namespace {

// Only `AddCurrency` looks at this list. The list methods and the removals pass these types on
// like the others.
constexpr CurrencyType ignoredCurrencies[] = {CurrencyType::AdventurePoint, CurrencyType::LeaguePoint};

std::string NameOf(CurrencyType type) { return EnumToText(TypeOf<CurrencyType>(), int64_t(type)); }

CurrencyType TypeIn(const GameResource& resource) { return CurrencyType(resource.id); }

GameResource Amount(CurrencyType type, int amount) { return {ItemCategory::Currency, int(type), amount}; }

// A currency without an entry in the profile counts as 0. `Holdable` brings the stored amount into
// the range that the wallet promises, so a debt reads as 0 here while the profile keeps it.
int HeldIn(const VnUserProfile& profile, CurrencyType type) {
  auto held = std::ranges::find(profile.currencies, int(type), &PlayerCurrencyViewModel::currencyId);
  return held == profile.currencies.end() ? 0 : Holdable(held->amount);
}

/// The list with every item taken for a currency, whatever it says it is.
std::vector<GameResource> AsCurrencies(const std::vector<GameResource>& resources) {
  // These copies are for the inventory service. `FollowProfile` and the reports work on the
  // original list, of which they read only id and amount.
  std::vector<GameResource> currencies;
  for (const GameResource& resource : resources) currencies.push_back(Amount(TypeIn(resource), resource.amount));
  return currencies;
}

// ---- reports

struct TotalKey {
  CurrencyType type;
  const char* key;  // of the preference and of the property in the reports
};
// A currency that is not in this table gets no running total; `LogPropertyResource` passes over
// it.
constexpr TotalKey totalKeys[] = {{CurrencyType::Coin, EventName::total_coin_income_outcome},
                                  {CurrencyType::Gem, EventName::total_gem_income_outcome},
                                  {CurrencyType::Wood, EventName::total_wood_income_outcome},
                                  {CurrencyType::Soul, EventName::total_soul_income_outcome}};

// Reads the kept totals, adds to one side and writes both back. With 100 income and 40 outcome
// kept, spending 25 stores 100 and 65. The sums are 64 bits wide because many `int` amounts
// together can exceed an `int`.
void UpdateLocalIncome(const char* key, bool isIncome, int amount) {
  int64_t income = 0, outcome = 0;
  try {
    // If the text can't be parsed, both totals are still 0, and the write below replaces the
    // unreadable text.
    const Value kept = ParseJson(Preferences::GetText(key, "{}"));
    income = kept["income"].Integer(), outcome = kept["outcome"].Integer();
  } catch (const DataError&) {  // begins anew
  }
  (isIncome ? income : outcome) += amount;
  const std::string totals = WriteJson(Value::Table{{"income", income}, {"outcome", outcome}});
  Preferences::SetText(key, totals);
  if (CoreAnalytic::Exists()) CoreAnalytic::Instance()->LogUserProperty(key, totals);
}

void LogPropertyResource(CurrencyType type, bool isIncome, int amount) {
  for (const TotalKey& total : totalKeys)
    if (total.type == type) UpdateLocalIncome(total.key, isIncome, amount);
}

// ---- events of spending

struct SpendEvent {
  CurrencyType type;
  EventID event;
  bool tellsAmount;
};
// `PostSpendEvent` sends the amount only where the last field is true. Listeners of the ticket
// events get an empty `std::any` and must not cast it to a number.
constexpr SpendEvent spendEvents[] = {{CurrencyType::Coin, EventID::SpendGold, true},
                                      {CurrencyType::Gem, EventID::SpendGems, true},
                                      {CurrencyType::Stamina, EventID::SpendStamina, true},
                                      {CurrencyType::DefenderTicket, EventID::SpendDefenderTicket, false},
                                      {CurrencyType::TowerTicket, EventID::SpendTowerModeTicket, false},
                                      {CurrencyType::GoldRushTicket, EventID::SpendGoldRushTicket, false},
                                      {CurrencyType::SoulRushTicket, EventID::SpendSoulRushTicket, false},
                                      {CurrencyType::PvpTicket, EventID::SpendPvpTicket, false}};

}  // namespace

// Raises no event and refreshes no counter, unlike `ReloadProfile`. The clearing matters because
// `Load` overwrites only the types that the enum names and would leave other entries standing.
void CurrencyManager::Setup(const VnUserProfile& profile) {
  currencyData.Clear();  // somebody else's
  Load(profile);
  isInitialized = true;
}

void CurrencyManager::ReloadProfile(const VnUserProfile& profile) {
  // The whole wallet is loaded before the first counter is told, so a listener that asks for
  // another currency gets its new amount too.
  const std::vector<CurrencyType> changed = Load(profile);
  for (CurrencyType type : changed) ShowAmount(type);
  if (!changed.empty()) GameEventManager::Raise(&GameEventManager::onCurrencyChangeEvent);
}

std::vector<CurrencyType> CurrencyManager::Load(const VnUserProfile& profile) {
  std::vector<CurrencyType> changed;
  for (const auto& [name, id] : TypeOf<CurrencyType>().names) {
    const auto type = CurrencyType(id);
    const int held = HeldIn(profile, type);
    // `exchange` stores the new amount and returns the old one. With 50 in the wallet and 80 in
    // the profile it returns 50, which differs from 80, so the type is listed. Named currencies
    // get an entry even at 0, which lets `HasEnoughCurrency` tell them from unseen ones.
    if (std::exchange(currencyData[type], held) != held) changed.push_back(type);
  }
  return changed;
}

bool CurrencyManager::HasEnoughCurrency(CurrencyType type, int amount) const {
  const int* held = currencyData.Find(type);
  return held && *held >= amount;
}

bool CurrencyManager::AddCurrency(CurrencyType type, int amount, const std::string& location,
                                  const std::string& eventIc, bool doLogEvent) {
  // Returns before the inventory is touched, so callers see success but no log, report or event
  // follows.
  if (std::ranges::find(ignoredCurrencies, type) != std::end(ignoredCurrencies)) return true;
  if (!QovApp::Instance().inventoryService.UpdateInventoryLocal({Amount(type, amount)}, {})) {
    LogWarning("Couldn't add currency " + NameOf(type) + "!");
    return false;
  }
  // Must come before `ShowAmount`, which reads the wallet and would otherwise send the old amount.
  FollowProfile({Amount(type, amount)}, +1, eventIc);
  ShowAmount(type);
  Log("Added " + std::to_string(amount) + " to currency " + NameOf(type));
  if (doLogEvent) ReportResourceIncome(NameOf(type), amount, location, eventIc);
  LogPropertyResource(type, true, amount);
  TellChange();
  return true;
}

bool CurrencyManager::AddByItself(CurrencyType type, int amount) {
  // Lives until the function returns, so the whole of `AddCurrency` runs under this name.
  const Qov::GainFor time(Qov::NamedGains::byItself);
  return AddCurrency(type, amount, "", "");
}

bool CurrencyManager::AddListCurrency(const std::vector<GameResource>& listReward, const std::string& location,
                                      const std::string& eventIc) {
  // The list goes to the service in one call, and a refusal returns before the wallet, the totals
  // or the reports have changed.
  if (!QovApp::Instance().inventoryService.UpdateInventoryLocal(AsCurrencies(listReward), {})) {
    LogWarning("Couldn't add list currency !");
    return false;
  }
  FollowProfile(listReward, +1, eventIc);
  for (const GameResource& reward : listReward) {
    LogPropertyResource(TypeIn(reward), true, reward.amount);
    ReportResourceIncome(NameOf(TypeIn(reward)), reward.amount, location, eventIc);
  }
  for (const GameResource& reward : listReward) ShowAmount(TypeIn(reward));
  Log("Added list game resource to currency ");
  TellChange();
  return true;
}

bool CurrencyManager::RemoveCurrency(CurrencyType type, int amount, const std::string& location,
                                     const std::string& eventOc, const std::string& action, bool doLogEvent) {
  // There is no check of the amount here: whether enough is held is decided by the service, and
  // its refusal ends the call with nothing else done.
  if (!QovApp::Instance().inventoryService.UpdateInventoryLocal({}, {Amount(type, amount)})) {
    Log("Couldn't remove currency " + NameOf(type) + "!");
    return false;
  }
  FollowProfile({Amount(type, amount)}, -1, action);
  ShowAmount(type);
  LogPropertyResource(type, false, amount);
  Log("Removed " + std::to_string(amount) + " from currency " + NameOf(type));
  if (doLogEvent) ReportResourceOutcome(NameOf(type), amount, location, eventOc);
  TellChange();
  // Comes last, so those who listen for spending find wallet, counters and totals already up to
  // date.
  PostSpendEvent(type, amount);
  return true;
}

bool CurrencyManager::RemoveListCurrency(const std::vector<GameResource>& listReward, const std::string& location,
                                         const std::string& eventOc) {
  if (!QovApp::Instance().inventoryService.UpdateInventoryLocal({}, AsCurrencies(listReward))) {
    Log("Couldn't remove list currency !");
    return false;
  }
  // The server's log gets `eventOc` as its reason here, whereas `RemoveCurrency` gives it
  // `action`.
  FollowProfile(listReward, -1, eventOc);
  for (const GameResource& reward : listReward) {
    LogPropertyResource(TypeIn(reward), false, reward.amount);
    ReportResourceOutcome(NameOf(TypeIn(reward)), reward.amount, location, eventOc);
    // In a list the spend events go out before the counters are refreshed, but the wallet already
    // holds the final amounts.
    PostSpendEvent(TypeIn(reward), reward.amount);
  }
  for (const GameResource& reward : listReward) ShowAmount(TypeIn(reward));
  Log("removed list game resource to currency ");
  TellChange();
  return true;
}

/// The backend's log hears of each item by itself; what is held in the end, the profile has summed up.
void CurrencyManager::FollowProfile(const std::vector<GameResource>& items, int sign, const std::string& reason) {
  for (const GameResource& item : items) {
    int& held = currencyData[TypeIn(item)];
    // Sums up step by step so that each log entry has its own before and after. With 100 held,
    // gains of 30 and 20 of one type are logged as 100 to 130 and 130 to 150. The 64-bit
    // arithmetic keeps a large sum from overflowing before `Holdable` limits it.
    const int before = std::exchange(held, Holdable(held + int64_t(sign) * item.amount));
    ServerLogIngression::EnqueueCurrencyChangeLog(TypeIn(item), before, item.amount, held, reason);
  }
  // Replaces the running sums by what the profile says. This relies on the inventory service
  // having changed the profile already, so call `FollowProfile` only after its success.
  for (const GameResource& item : items) currencyData[TypeIn(item)] = HeldIn(*QovApp::Instance().profile, TypeIn(item));
}

void CurrencyManager::ShowAmount(CurrencyType type) {
  EventDispatcher::PostEvent(EventID::UpdateCurrencyText, this, CurrencyTextMsg{type, GetCurrencyAmount(type)});
}

void CurrencyManager::PostSpendEvent(CurrencyType type, int amount) {
  for (const SpendEvent& spend : spendEvents)
    if (spend.type == type)
      EventDispatcher::PostEvent(spend.event, this, spend.tellsAmount ? std::any(amount) : std::any());
}

// Called once for each successful operation, so a list of many items raises a single change event.
void CurrencyManager::TellChange() {
  GameEventManager::Raise(&GameEventManager::onCurrencyChangeEvent);
  QovApp::Instance().MarkProfileChange(Qov::ProfileSyncTag::Assets, true);
}

}  // namespace Varnholt
