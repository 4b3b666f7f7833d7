/*
 * Keeps the unpaid claims as one JSON map in a single string of the player's profile; each change
 * reads the whole map, alters it and writes it back. Claim joins the steps: note, wait for the
 * save, ask, and take the new notes back if the backend refuses.
 */
#include "game/backend/sync/unpaid_claims.h"

#include "game/backend/http/refusals.h"
#include "game/backend/qov_app.h"
#include "game/backend/sync/unpaid_notes.h"

namespace Qov {

UnpaidClaims::Notes UnpaidClaims::In(const VnUserProfile& profile) try {
  return FromJson<Notes>(profile.datas.Get(key, "{}"));
} catch (const DataError&) {
  return {};
}

static UnpaidClaims::Notes AllUnpaid() {
  const auto& profile = QovApp::Instance().profile;
  return profile ? UnpaidClaims::In(*profile) : UnpaidClaims::Notes();
}

Task<> UnpaidClaims::Note(Notes claims) {
  Notes all = AllUnpaid();
  for (const auto& [claim, what] : claims) all[claim] = what;
  QovApp::Instance().SetString(key, ToJson(all));
  return QovApp::Instance().SaveBeforeUpload();
}

bool UnpaidClaims::IsNoted(const std::string& claim) { return AllUnpaid().Contains(claim); }

// Nothing is awaited between the read and the write, so of two callers only the first gets the
// text.
std::optional<std::string> UnpaidClaims::Take(const std::string& claim) {
  Notes all = AllUnpaid();
  const std::string* noted = all.Find(claim);
  if (!noted) return std::nullopt;
  std::string what = *noted;
  all.Remove(claim);
  QovApp::Instance().SetString(key, ToJson(all));
  return what;
}

UnpaidClaims::Notes UnpaidClaims::OfKind(std::string_view kind) {
  Notes found;
  for (const auto& [claim, what] : AllUnpaid())
    if (claim.starts_with(kind)) found[claim] = what;
  return found;
}

bool UnpaidClaims::IsRefused(const ServiceResult<>& answer) {
  return answer.error && (answer.error->code == refused || answer.error->code == overtaken);
}

Task<UnpaidClaims::Answer> UnpaidClaims::Claim(Notes claims, std::function<Task<Answer>()> ask) {
  const std::string player = QovApp::Instance().id;
  // Must be read before Note adds to the map, or each claim would look like an earlier one and
  // stay after a refusal.
  const Notes earlier = AllUnpaid();
  if (!claims.IsEmpty()) co_await Note(claims);
  // Another player may have come in during the save, and the request would go out in the wrong
  // name.
  if (QovApp::Instance().id != player) co_return Answer(ServiceError::Canceled);
  Answer answer = co_await ask();
  if (IsRefused(answer) && QovApp::Instance().id == player)
    for (const auto& [claim, what] : claims)
      if (!earlier.Contains(claim)) Take(claim);
  co_return answer;
}

}  // namespace Qov
