/*
 * Compares four copies of the signed-in player's state: what the managers hold, the profile in
 * memory, the one in the files and the one at the backend. Audit lets the uploads come to rest,
 * flattens each copy into named facts and has DifferencesBetween write a line where they disagree.
 * The managers' copy is the profile with their values written over it, so what they don't hold
 * agrees with the profile by construction. The audit step turns differences into a Problem; the
 * wallet step asks the currency manager alone.
 */
#include "tests/drivers/audit.h"

#include <map>
#include <set>

#include "engine/net/web_request.h"
#include "game/backend/qov_app.h"
#include "game/data/balance.h"
#include "game/data/heroes/hero_collection_manager.h"
#include "game/economy/currency_manager.h"
#include "game/gear/gear_manager.h"
#include "game/roguelike/relics/relic_database.h"
#include "server/backend.h"
#include "server/players/profile.h"
#include "tests/drivers/choice.h"
#include "tests/drivers/players.h"
#include "tests/drivers/testbed.h"

namespace Varnholt {

namespace {

constexpr float quietBeforeAudit = 1.5f;  // seconds; a save waits for one
constexpr float longestUnrest = 90;       // seconds in which the game waits for no answer

/// "hero 1 Level" is "5". What is 0 or empty is left out.
using Facts = std::map<std::string, std::string>;

/// A member of the profile's JSON. The entries of a list go by their `id`.
struct Audited {
  const char* member;
  const char* called = member;
  const char* id = nullptr;
};
// A member named here has to be in the JSON of a profile, or FactsOf throws. With an id, a list is
// told entry by entry; without one, the member is told under its own name.
constexpr Audited audited[] = {
    {"Heroes", "hero", "HeroId"},
    {"Team", "team"},
    {"Gears", "gear", "Id"},
    {"Relics", "relic", "RelicId"},
    {"TraningHeroes", "training", "SlotId"},
    {"RelicRoll"},
    {"RpgLevel"},
    {"RpgRound"},
    {"CurrentRpgLevel"},
    {"CurrentRpgRound"},
    {"MaxClaimRewardRpgLevel"},
    {"MaxClaimRewardRpgRound"},
    {"CurrentTowerBossLevel"},
    {"CurrentTowerBossRound"},
    {"DefenderTowerLevel"},
    {"DefenderRound"},
    {"CoinTowerLevel"},
    {"SoulTowerLevel"},
    {"CastleLevel"},
    {"ThemeId"},
    {"Buildings", "building", "Id"},
    {"ModuleDatas"},
    {"BridgePositions"},
    {"AdventureMedal"},
    {"ClaimedAdventureProgressionLevels"},
};

void NoteFact(Facts& facts, const std::string& name, const Value& value) {
  // Inner members get longer names, joined by spaces. A table leaves no fact of its own, only
  // those of what it holds.
  for (const auto& [member, inner] : value.Entries()) NoteFact(facts, name + " " + member, inner);
  const std::string text = WriteJson(value);
  if (value.IsTable() || text == "0" || text == "null" || text == "[]") return;
  std::string& fact = facts[name];
  // A name that comes twice in one place, as from a doubled id, reads "5 and again 5" and so
  // differs from a single 5.
  fact += (fact.empty() ? "" : " and again ") + text;
}

Facts FactsOf(const VnUserProfile& profile) {
  Facts facts;
  for (const PlayerCurrencyViewModel& held : profile.currencies)
    NoteFact(facts, "wallet " + EnumToText(TypeOf<CurrencyType>(), held.currencyId), held.amount);
  for (const PlayerChestBoxViewModel& held : profile.chests)
    NoteFact(facts, "chests " + std::to_string(held.chestId), held.amount);
  const Value document = ToValue(TypeOf<VnUserProfile>(), &profile);
  for (const Audited& part : audited) {
    const Value* value = document.Find(part.member);
    if (!value) throw std::logic_error(std::string("a profile has no ") + part.member);
    if (!part.id) NoteFact(facts, part.called, *value);
    for (size_t i = 0; part.id && i < value->Size(); ++i) {
      const std::string entry = part.called + (" " + WriteJson((*value)[i][part.id]));
      // This 1 stands for the entry itself: one that holds nothing but zeros still counts as
      // present, and one that is absent somewhere is told as none.
      NoteFact(facts, entry, 1);
      NoteFact(facts, entry, (*value)[i]);
    }
  }
  return facts;
}

/// The entry of the profile with that id, for a manager's values to be written over.
template <class Record>
Record RecordWith(const std::vector<Record>& records, int Record::* member, int id) {
  auto found = std::ranges::find(records, id, member);
  // Fields that the managers don't hold stay as they are in the profile. An id that the profile
  // lacks starts from an empty record.
  Record record = found == records.end() ? Record() : *found;
  record.*member = id;
  return record;
}

/// The profile, with what the managers hold in the place of its own.
VnUserProfile AsManagersHoldIt(const VnUserProfile& profile) {
  VnUserProfile held = profile;
  // Adds the currencies that the profile lacks, with 0, so that an amount held only by the manager
  // is noticed. Those that stay at 0 make no fact.
  for (const auto& [name, id] : TypeOf<CurrencyType>().names) Server::FindOrAdd(held.currencies, {{}, int(id), 0});
  for (PlayerCurrencyViewModel& currency : held.currencies) {
    const int shown = CurrencyManager::Instance()->GetCurrencyAmount(CurrencyType(currency.currencyId));
    // The profile's own number stays if Holdable turns it into what the manager shows, so that
    // conversion alone makes no difference. Counts from the backend are not compared with the
    // manager.
    if (!IsCountFromBackend(currency.currencyId) && Holdable(currency.amount) != shown) currency.amount = shown;
  }
  for (PlayerRelicDto& relic : held.relics)
    relic.level = RelicDatabase::Instance()->GetRelicUnlockedLevel(relic.relicId);

  held.heroes.clear();
  for (const auto& hero : HeroCollectionManager::Instance()->MyHeroes()) {
    auto& record = held.heroes.emplace_back(RecordWith(profile.heroes, &PlayerHeroViewModel::heroId, hero->id));
    record.level = hero->level, record.star = hero->star, record.LB = hero->limitBreak;
    record.awakening = hero->awakening;
    // Emptied here and filled again below, by HandleGearOwnerChanged, from the owners that the
    // gear manager knows. A slot kept from the profile would hide a difference between the two.
    record.weaponGearId = record.helmetGearId = record.armorGearId = record.bootGearId = std::nullopt;
  }
  held.gears.clear();
  for (const auto& gear : GearManager::Instance()->GetAllItemGear()) {
    auto& record = held.gears.emplace_back(RecordWith(profile.gears, &PlayerGearViewModel::id, gear->uniqueID));
    record.gearId = gear->id, record.level = gear->level, record.LB = gear->limitBreak;
    record.mergeRarity = gear->mergeRarity, record.awakening = gear->awakening;
    held.HandleGearOwnerChanged(gear->uniqueID, gear->ownerId, gear->gearType);
  }
  return held;
}

std::string DifferencesBetween(const std::vector<std::pair<const char*, Facts>>& places) {
  std::set<std::string> names;
  for (const auto& [place, facts] : places)
    for (const auto& [name, value] : facts) names.insert(name);
  std::string lines, told;
  for (const std::string& name : names) {
    // This relies on the sorted set: "gear 7" comes before "gear 7 Level", and "gear 70" after
    // both, since a space sorts before digits. If "gear 7" is missing somewhere, its members get
    // no lines.
    if (name.starts_with(told + " ")) continue;  // a member of something that is missing
    std::set<std::string> values;
    std::string line;
    for (const auto& [place, facts] : places) {
      const std::string value = facts.contains(name) ? facts.at(name) : "none";
      values.insert(value);
      line += (line.empty() ? name + ": " : ", ") + value + " " + place;
    }
    if (values.size() > 1) lines += line + "\n", told = name;
  }
  return lines;
}

bool UploadsComeToRest(Testbed& game) {
  const Qov::QovApp& app = Qov::QovApp::Instance();
  for (float quiet = 0, waited = 0; quiet < quietBeforeAudit;) {
    if (waited > longestUnrest) return false;
    game.RunFrames();
    const bool isAsking = RequestsUnderWay() > 0;
    // A request, an upload or a waiting tag starts the count again, so the 1.5 s have to be
    // unbroken. Frames spent waiting for an answer don't add to waited, so a slow backend can't
    // use up the 90 s.
    quiet = isAsking || app.UploadsUnderWay() > 0 || !app.SyncTags().IsEmpty() ? 0 : quiet + Time::FrameUnscaled();
    if (!isAsking) waited += Time::FrameUnscaled();
  }
  return true;
}

}  // namespace

std::string Audit(Testbed& game) {
  // Called first for its throw: with nobody signed in, no frame is run.
  SignedInPlayer();
  // Unrest doesn't end the audit. Its line comes first, and the differences found at that moment
  // follow.
  const std::string unrest = UploadsComeToRest(game) ? "" : "the uploads don't come to rest\n";
  VnUserProfile atBackend;
  game.Backend().ActAs(SignedInPlayer(), [&](Server::Call& call) {
    atBackend = FromJson<VnUserProfile>(Server::Profile(call.data, call.player).ToJson());
  });
  const Qov::QovApp& app = Qov::QovApp::Instance();
  const std::shared_ptr<VnUserProfile> kept = app.LoadLocalProfile(app.id);
  if (!kept) return unrest + "its files hold no profile that can be read\n";
  return unrest + DifferencesBetween({{"in the game", FactsOf(AsManagersHoldIt(*app.profile))},
                                      {"in its profile", FactsOf(*app.profile)},
                                      {"in its files", FactsOf(*kept)},
                                      {"at the backend", FactsOf(atBackend)}});
}

static const StepForm auditStep("audit", "the game, its files and the backend agree, once the uploads rest",
                                [](Testbed& game, const Step&) {
                                  if (const std::string differences = Audit(game); !differences.empty())
                                    throw Problem("\n" + differences);
                                });
static const StepForm walletStep("wallet CURRENCY N", "the player has just so much: wallet Stamina 30",
                                 [](Testbed&, const Step& step) {
                                   SignedInPlayer();
                                   const int held = CurrencyManager::Instance()->GetCurrencyAmount(
                                       Chosen<CurrencyType>(step.texts[0], "currency"));
                                   if (held != step.numbers[0]) throw Problem("it holds " + std::to_string(held));
                                 });

}  // namespace Varnholt
