#pragma once
#include "engine/data/convert.h"
#include "engine/data/json.h"
#include "game/data/currency_type.h"
#include "game/data/profile/user_profile.h"
#include "server/net/bounds.h"
#include "server/store/database.h"
#include "server/store/pieces.h"

namespace Server {

struct Call;
struct Content;

using namespace Qov;

/// Of a part that a request brings; null when it doesn't mention it.
const Value& MemberOf(const Value& part, std::string_view name);

template <class Record, class T>
const Field& FieldOf(T Record::* member) {
  static const Record fresh;
  auto offset = size_t(reinterpret_cast<const char*>(&(fresh.*member)) - reinterpret_cast<const char*>(&fresh));
  const std::vector<Field>& fields = TypeOf<Record>().fields;
  return *std::find_if(fields.begin(), fields.end(), [&](const Field& field) { return field.offset == offset; });
}

/// The one in the list that means the same thing; the record itself when there is none.
template <class T>
T& FindOrAdd(std::vector<T>& list, const T& record) {
  auto old = std::find_if(list.begin(), list.end(), [&](const T& other) { return other.IsSameEntity(record); });
  return old == list.end() ? list.emplace_back(record) : *old;
}

/// Takes over a list as it is now, or what changed in it. The same change may come twice.
template <class T>
void Merge(std::vector<T>& list, const Value& change) {
  if (change.IsNull()) return;
  ExpectAtMost(change.Items().size(), mostCompared);
  if (change.IsList()) return FromValue(TypeOf<std::vector<T>>(), &list, change);
  SyncListDto<T> changes;
  FromValue(TypeOf<SyncListDto<T>>(), &changes, change);
  ExpectAtMost(changes.deleteValues.size() + changes.insertValues.size() + changes.updateValues.size(), mostCompared);
  for (const T& gone : changes.deleteValues)
    std::erase_if(list, [&](const T& other) { return other.IsSameEntity(gone); });
  for (const T& record : changes.insertValues) FindOrAdd(list, record) = record;
  for (const T& record : changes.updateValues) FindOrAdd(list, record) = record;
  ExpectAtMost(list.size(), mostCompared);
}

/// The same for the lists of a record; its other members come as they are.
template <class Record, class... T>
void MergeRecord(Record& record, const Value& change, std::vector<T> Record::*... lists) {
  Value::Table others;
  for (const auto& [name, value] : change.Entries())
    if (!(SameIgnoringCase(name, FieldOf(lists).jsonName) || ...)) others.emplace_back(name, value);
  FromValue(TypeOf<Record>(), &record, others);
  (Merge(record.*lists, MemberOf(change, FieldOf(lists).jsonName)), ...);
}

/// A member of a profile, and its JSON as it is kept.
using ProfileMember = std::pair<const Field*, std::string>;
/// Of a whole profile, but for what is as in a new one. Throws when one is beyond its bounds.
std::vector<ProfileMember> MembersOf(const VnUserProfile& profile);

/// A player's profile in the store. Each member lies in a row of its own: a sync touches only what it is about.
class Profile {
public:
  Profile(Database& data, int64_t player) : data(data), player(player) {}

  template <class T>
  T Get(T VnUserProfile::* member) const {
    T value = VnUserProfile().*member;
    Read(FieldOf(member), &value);
    return value;
  }
  template <class T>
  void Set(T VnUserProfile::* member, const T& value) {
    Write(FieldOf(member), &value);
  }
  /// Instead of whatever there was, but for one of the members.
  void SetAll(const std::vector<ProfileMember>& members, std::string_view butFor = "");
  void SetAll(const VnUserProfile& profile) { SetAll(MembersOf(profile)); }
  /// For members that are long; `empty` are the brackets of one that isn't there yet.
  template <class T>
  void Edit(T VnUserProfile::* member, const char* empty, const std::function<void(Pieces&)>& change) {
    Edit(FieldOf(member), empty, change);
  }

  /// Members of a part, as it has them; those that it doesn't mention stay.
  void Take(const Value& part, std::initializer_list<std::string_view> members);
  template <class T>
  void Merge(std::vector<T> VnUserProfile::* member, const Value& change) {
    if (change.IsNull()) return;
    std::vector<T> list = Get(member);
    Server::Merge(list, change);
    Set(member, list);
  }

  /// The whole document, between two other texts. What has no row has its default.
  std::string ToJson(std::string_view before = "", std::string_view after = "") const;

private:
  void Edit(const Field& field, const char* empty, const std::function<void(Pieces&)>& change);
  void Read(const Field& field, void* value) const;
  void Write(const Field& field, const void* value);
  /// Everything that is kept passes here, and is held to its bounds.
  void Keep(const Field& field, const std::string& json);

  Database& data;
  int64_t player;
};

/// A phone that was put away while another one went on holds old amounts: they would undo what was done since. It is
/// refused, keeps its changes, and joins them when it signs in again.
void ExpectLatestPhone(Call& call);
/// Of somebody who plays for the first time.
VnUserProfile NewProfile(const Content& content);
/// The same without buildings.
VnUserProfile FirstProfile();
int AmountOf(const std::vector<PlayerCurrencyViewModel>& currencies, CurrencyType type);

// What the backend gives by itself may cross with an upload, which then says less than there is. So it is counted, and
// a phone tells which count its amounts know of.
using Currencies = std::vector<PlayerCurrencyViewModel>;
void CountGifts(Currencies& currencies, Currencies before);
/// After a `change` of a phone was merged into what was `kept`.
void AddUnheardGifts(Currencies& currencies, const Currencies& kept, const Value& change);

}  // namespace Server
