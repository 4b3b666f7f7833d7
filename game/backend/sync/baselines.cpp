#include "game/backend/sync/baselines.h"

namespace Qov {

bool Baseline::IsUnsent(const VnUserProfile& profile) const {
  return lastState && (!unanswered.empty() || !Equal(*lastState, *PartOf(profile, tag)));
}

bool Baseline::IsUnanswered(const VnUserProfile& state) const {
  return std::ranges::any_of(unanswered, [&](const PartState& known) { return Equal(*known, state); });
}

void Baseline::Tell(const PartState& state) {
  if (lastState && !Equal(*lastState, *state) && !IsUnanswered(*state)) unanswered.push_back(state);
}

void Baseline::Confirm(PartState state) {
  lastState = std::move(state);
  unanswered.clear();
  isAssumed = false;
}

void Baseline::Change(const std::function<void(VnUserProfile&)>& change) {
  if (!lastState) return;
  VnUserProfile changed = *lastState;
  change(changed);
  lastState = PartOf(changed, tag);
}

Baselines::Baselines(const VnUserProfile& profile) {
  for (ProfileSyncTag tag : ProfileParts()) (*this)[tag].Confirm(PartOf(profile, tag));
}

Baselines::Baselines(const VnUserProfile& kept, const std::vector<Baseline>& unsent) : Baselines(kept) {
  for (const Baseline& part : unsent) parts[part.tag] = part;
  for (auto& [tag, part] : parts) part.isAssumed = true;
}

Baseline& Baselines::operator[](ProfileSyncTag tag) {
  Baseline& part = parts[tag];
  part.tag = tag;
  return part;
}

bool Baselines::AreKnown() const {
  return std::ranges::all_of(ProfileParts(), [&](ProfileSyncTag tag) { return bool(parts.Get(tag).lastState); });
}

std::vector<Baseline> Baselines::Unsent(const VnUserProfile& profile) const {
  std::vector<Baseline> unsent;
  for (const auto& [tag, part] : parts)
    if (part.IsUnsent(profile)) unsent.push_back(part);
  return unsent;
}

}  // namespace Qov
