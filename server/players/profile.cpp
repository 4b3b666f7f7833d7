/*
 * Keeps a profile as one JSON text per member, in rows of `profiles` found by player and member
 * name. Reading falls back to the defaults of the type where a row is missing; writing ends in
 * Keep, which checks the bounds before it replaces the row. Long members are changed as pieces of
 * text, and the whole document is joined from the rows without parsing them. The last functions
 * count what the backend gives, so that amounts from a phone can be corrected by it.
 */
#include "server/players/profile.h"

#include "game/data/balance.h"
#include "game/data/game_resource.h"
#include "game/data/profile/new_player_profile.h"
#include "server/content/content.h"

namespace Server {

constexpr int firstStamina = 30;

// The result refers into `part`, which has to outlive it; `none` is static so that a missing name
// can be answered with a reference too.
const Value& MemberOf(const Value& part, std::string_view name) {
  static const Value none;
  for (const auto& [member, value] : part.Entries())
    if (SameIgnoringCase(member, name)) return value;
  return none;
}

static std::string Kept(const Field& field, const void* value) {
  Value content = ToValue(*field.type, value);
  // Comparing addresses works because FieldOf returns the element of the type's own field list,
  // not a copy.
  if (&field == &FieldOf(&VnUserProfile::currencies))
    for (Value& currency : content.MakeList()) currency.Set("Amount", Balance(currency["Amount"].Integer()));
  return WriteJson(content);
}

std::vector<ProfileMember> MembersOf(const VnUserProfile& profile) {
  std::vector<ProfileMember> members;
  const Type& type = TypeOf<VnUserProfile>();
  for (const Field& field : type.fields)
    if (!Equal(*field.type, field.In(&profile), field.In(type.defaults)))
      ExpectKeepable(field.jsonName, members.emplace_back(&field, Kept(field, field.In(&profile))).second);
  return members;
}

// Without a row `value` stays as it is, so the caller fills in the default first, as Get does.
void Profile::Read(const Field& field, void* value) const {
  auto content = data.Text("SELECT content FROM profiles WHERE player = ? AND member = ?", player, field.jsonName);
  if (content) FromValue(*field.type, value, ParseJson(*content));
}

void Profile::Write(const Field& field, const void* value) { Keep(field, Kept(field, value)); }

void Profile::Keep(const Field& field, const std::string& json) {
  ExpectKeepable(field.jsonName, json);
  data.Do(
      "INSERT INTO profiles(player, member, content) VALUES(?, ?, ?) "
      "ON CONFLICT DO UPDATE SET content = excluded.content",
      player, field.jsonName, json);
}

void Profile::Edit(const Field& field, const char* empty, const std::function<void(Pieces&)>& change) {
  std::string json;
  {
    // The block ends the query, and the pieces made from its row, before Keep writes to that row.
    // When `change` throws, Keep isn't reached and the old text stays.
    Rows row = data.Find("SELECT content FROM profiles WHERE player = ?1 AND member = ?2", player, field.jsonName);
    Pieces pieces(row.Next() ? row.View(0) : empty);
    change(pieces);
    json = pieces.Json();
  }
  Keep(field, json);
}

void Profile::SetAll(const std::vector<ProfileMember>& members, std::string_view butFor) {
  data.Do("DELETE FROM profiles WHERE player = ? AND member != ?", player, butFor);
  for (const auto& [field, json] : members) Keep(*field, json);
}

// Null and missing values are skipped, so a part can't clear a member with null. `read` starts
// fresh, not from what is kept: a member that is mentioned gets replaced, not merged.
void Profile::Take(const Value& part, std::initializer_list<std::string_view> members) {
  VnUserProfile read;
  for (std::string_view name : members) {
    const Value& value = MemberOf(part, name);
    if (value.IsNull()) continue;
    const Field& field = *TypeOf<VnUserProfile>().FindField(name);
    FromValue(*field.type, field.In(&read), value);
    Write(field, field.In(&read));
  }
}

std::string Profile::ToJson(std::string_view before, std::string_view after) const {
  std::unordered_map<std::string, std::string> kept;
  for (Rows rows = data.Find("SELECT member, content FROM profiles WHERE player = ?", player); rows.Next();)
    kept.emplace(rows.Text(0), rows.Text(1));
  const Type& type = TypeOf<VnUserProfile>();
  size_t size = before.size() + after.size() + 2;
  for (const Field& field : type.fields) {
    if (!kept.contains(field.jsonName)) kept[field.jsonName] = WriteJson(ToValue(*field.type, field.In(type.defaults)));
    // Four more for two quotes, a colon and the bracket or comma in front: a name of 8 letters
    // with [1] takes 15.
    size += field.jsonName.size() + kept[field.jsonName].size() + 4;
  }
  std::string json;
  json.reserve(size);  // a long profile copied once more would keep others waiting
  json += before;
  char between = '{';
  for (const Field& field : type.fields) {
    (((json += std::exchange(between, ',')) += '"') += field.jsonName) += "\":";
    json += kept[field.jsonName];
  }
  (json += '}') += after;
  return json;
}

VnUserProfile FirstProfile() { return NewPlayerProfile(firstStamina); }

VnUserProfile NewProfile(const Content& content) {
  VnUserProfile profile = FirstProfile();
  profile.buildings = content.firstBuildings;
  return profile;
}

int AmountOf(const std::vector<PlayerCurrencyViewModel>& currencies, CurrencyType type) {
  for (const PlayerCurrencyViewModel& currency : currencies)
    if (currency.currencyId == int(type)) return Holdable(currency.amount);
  return 0;
}

void CountGifts(Currencies& currencies, Currencies before) {
  // Goes through a copy, because adding a count can move the entries of `currencies`. When an
  // amount goes from 50 to 80, a count of 5 becomes 35; a loss lowers it the same way.
  for (const PlayerCurrencyViewModel& now : Currencies(currencies)) {
    const int64_t gain = int64_t(now.amount) - FindOrAdd(before, {{}, now.currencyId}).amount;
    if (gain == 0) continue;
    int& count = FindOrAdd(currencies, {{}, CountFromBackend(now.currencyId)}).amount;
    count = Balance(count + gain);
  }
}

void AddUnheardGifts(Currencies& currencies, const Currencies& kept, const Value& change) {
  Currencies told;
  Merge(told, change);
  for (const PlayerCurrencyViewModel& count : kept) {
    if (!IsCountFromBackend(count.currencyId)) continue;
    const int id = count.currencyId - CountFromBackend(0);
    // Told 100 with a count of 20 while 50 are counted, the amount becomes 130. A currency that a
    // partial change leaves out keeps its old amount, which has the gifts already; a full list has
    // replaced that amount, so there it is always made up for.
    if (change.IsList() || std::ranges::count(told, id, &PlayerCurrencyViewModel::currencyId)) {
      int& amount = FindOrAdd(currencies, {{}, id}).amount;
      amount = Balance(int64_t(amount) + count.amount - FindOrAdd(told, {{}, count.currencyId}).amount);
    }
    // The count itself stays the one that was kept, whatever the phone sent for it.
    FindOrAdd(currencies, count) = count;
  }
}

}  // namespace Server
