#pragma once
#include "engine/data/guid.h"
#include "engine/format/number.h"
#include "game/core/names.h"

namespace Qov {

/// Which upload of the profile it is. Travels as the id of the request, so it is the same when that is sent again.
struct UploadId {
  Guid session;        // in which the phone got the profile that it goes on from
  int64_t number = 0;  // rises with each upload since

  std::string ToText() const { return TextForm<Guid>::ToText(session) + "/" + std::to_string(number); }
  /// None of a phone from before uploads were numbered.
  static std::optional<UploadId> FromText(std::string_view text) {
    const size_t slash = text.find('/');
    UploadId id;
    if (slash == text.npos || !TextForm<Guid>::FromText(id.session, text.substr(0, slash))) return std::nullopt;
    const std::optional<int64_t> number = ParseInteger(text.substr(slash + 1));
    id.number = number.value_or(0);
    return number ? std::optional(id) : std::nullopt;
  }
};

}  // namespace Qov
