/*
 * Keeps, for each part of the profile, the state the backend confirmed last and those sent since,
 * so that it can be told what the backend may hold. Tell adds a state, Confirm and Refuse shorten
 * the list, and Held picks from it. Once numbers are filled in, there is one more of them than
 * unanswered states: the first belongs to lastState, the others follow in rising order.
 */
#include "game/backend/sync/baselines.h"

namespace Qov {

/// What was sent since a file was written that a full disk didn't take went out under fewer numbers.
constexpr int64_t missedByFile = 1'000'000;

bool Baseline::IsUnsent(const VnUserProfile& profile) const {
  // Without a confirmed state there is nothing to compare with, and the answer is false.
  return lastState && (!unanswered.empty() || !Equal(*lastState, *PartOf(profile, tag)));
}

void Baseline::Tell(const PartState& state, int64_t number) {
  // Baselines from files without numbers get zeros here, so that the new number lands beside its
  // state.
  numbers.resize(unanswered.size() + 1);
  unanswered.push_back(state);
  numbers.push_back(number);
}

/// How many of the states went out with that upload or before it.
static size_t CountUntil(const std::vector<int64_t>& numbers, int64_t number) {
  // With numbers 5, 7, 9 and upload 7 this gives 2, lastState included. It needs them in rising
  // order.
  return size_t(std::ranges::upper_bound(numbers, number) - numbers.begin());
}

void Baseline::Confirm(int64_t number) {
  const size_t count = CountUntil(numbers, number);
  // Below 2 the upload is no newer than lastState, so a late answer changes nothing.
  if (count < 2) return;
  // Confirming 7 of 5, 7, 9 makes the first unanswered state the confirmed one and leaves 7, 9.
  lastState = unanswered[count - 2];
  unanswered.erase(unanswered.begin(), unanswered.begin() + int64_t(count - 1));
  numbers.erase(numbers.begin(), numbers.begin() + int64_t(count - 1));
}

void Baseline::Refuse(int64_t number) {
  const size_t count = CountUntil(numbers, number);
  // Only a number that is still in the list can be refused.
  if (count < 2 || numbers[count - 1] != number) return;
  unanswered.erase(unanswered.begin() + int64_t(count - 2));
  numbers.erase(numbers.begin() + int64_t(count - 2));  // the state before it stands for both
}

void Baseline::Change(const std::function<void(VnUserProfile&)>& change) {
  auto make = [&](PartState& state) {
    if (!state) return;
    // States are shared and never changed in place, so the change is made on a copy.
    VnUserProfile changed = *state;
    change(changed);
    state = PartOf(changed, tag);
  };
  make(lastState);
  std::ranges::for_each(unanswered, make);
}

std::vector<PartState> Baseline::Held(const std::optional<TakenUploads>& taken) const {
  std::vector<PartState> states = {lastState};
  states.insert(states.end(), unanswered.begin(), unanswered.end());
  if (!taken || numbers.empty()) return states;
  const int64_t last = taken->Get(tag);
  if (last > numbers.back()) return {};
  // With 5, 7, 9 and 7 taken, this is the first unanswered state; with 3 taken, the count of 0 is
  // raised to 1 and gives lastState.
  return {states[std::max<size_t>(CountUntil(numbers, last), 1) - 1]};
}

Baselines::Baselines(const VnUserProfile& profile, const UploadId& last) : Baselines(last) {
  confirmed = profile.etag;
  for (ProfileSyncTag tag : ProfileParts()) {
    Baseline& part = (*this)[tag];
    part.lastState = PartOf(profile, tag);
    part.numbers = {last.number};
  }
}

Baselines::Baselines(const VnUserProfile& profile, const KeptBaselines& kept)
    : Baselines(profile, UploadId{kept.session, kept.lastNumber}) {
  for (const Baseline& part : kept.unsent) {
    // Replaces what the other constructor took from the profile, which is right only for parts
    // with nothing unsent.
    parts[part.tag] = part;
    if (part.numbers.empty()) parts[part.tag].numbers.assign(part.unanswered.size() + 1, kept.lastNumber);
  }
  // The next numbers must lie above all that were used after the file was written: 40 in the file
  // goes on at 1,000,041.
  lastUpload.number += missedByFile;
  confirmed = kept.confirmed;
}

Baseline& Baselines::operator[](ProfileSyncTag tag) {
  Baseline& part = parts[tag];
  part.tag = tag;
  return part;
}

bool Baselines::AreKnown() const {
  return std::ranges::all_of(ProfileParts(), [&](ProfileSyncTag tag) { return bool(parts.Get(tag).lastState); });
}

UploadId Baselines::Tell(ProfileSyncTag tag, const VnUserProfile& state) {
  Baseline& part = (*this)[tag];
  const PartState told = PartOf(state, tag);
  // Sending the newest unanswered state again uses no new number and adds no second entry.
  if (!part.unanswered.empty() && Equal(*part.unanswered.back(), *told))
    return {lastUpload.session, part.numbers.back()};
  part.Tell(told, ++lastUpload.number);
  return lastUpload;
}

UploadId Baselines::TellAll(const VnUserProfile& state) {
  // All parts share one number here, even those that haven't changed.
  ++lastUpload.number;
  for (ProfileSyncTag tag : ProfileParts()) (*this)[tag].Tell(PartOf(state, tag), lastUpload.number);
  return lastUpload;
}

KeptBaselines Baselines::Keep(const VnUserProfile& profile) const {
  KeptBaselines kept{{}, {}, lastUpload.session, lastUpload.number, confirmed};
  // Parts with nothing unsent are left out, as the constructor can take them from the profile.
  for (const auto& [tag, part] : parts)
    if (part.IsUnsent(profile)) kept.unsent.push_back(part);
  return kept;
}

}  // namespace Qov
