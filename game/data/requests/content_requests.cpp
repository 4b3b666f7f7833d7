/*
 * Joins a background job's kind and id into one text key.
 */
#include "game/data/requests/content_requests.h"

namespace Qov {

std::string AdminBackgroundJob::JobKey() const {
  return EnumToText(TypeOf<AdminJob>(), int64_t(jobType)) + "-" + TextForm<Guid>::ToText(id);
}

}  // namespace Qov
