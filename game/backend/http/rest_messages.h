/// What requests and answers of every REST interface have in common.
#pragma once
#include "engine/data/json.h"
#include "game/backend/http/service_result.h"

namespace Qov {

ENUM(MethodType, Get, Post)
std::string NameOf(MethodType method);
/// "BadRequest"; the number of one without a name.
std::string StatusName(int status);

/// "?currentPage=1&pageSize=20"; empty when there are none.
std::string QueryOf(const Map<std::string, std::string>& parameters);

/// The whole of a record, with what it computes.
template <class Record>
std::string BodyOf(const Record& record) {
  if constexpr (requires { record.Document(); })
    return WriteJson(record.Document());
  else
    return ToJson(record);
}

/// Fills `data` and gives the error that came with it. Throws DataError, in words that quote nothing of the answer.
std::optional<ServiceError> ReadAnswer(const std::string& body, const Type& dataType, void* data);

}  // namespace Qov
