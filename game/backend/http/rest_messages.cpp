/*
 * Turns parameters into a query string and the text of an answer into typed data or a
 * ServiceError. ReadAnswer is the way in for answers: it refuses an empty body, lets Read pick out
 * the entries, and shortens the message of a parsing error before passing it on. Data is written
 * through a run-time Type, so one function serves every record.
 */
#include "game/backend/http/rest_messages.h"

#include "engine/base/strings.h"
#include "engine/codecs/codecs.h"
#include "engine/data/convert.h"
#include "engine/format/number.h"

namespace Qov {

std::string NameOf(MethodType method) { return EnumToText(TypeOf<MethodType>(), int64_t(method)); }

std::string StatusName(int status) {
  switch (status) {
    case 400:
      return "BadRequest";
    case 401:
      return "Unauthorized";
    case 403:
      return "Forbidden";
    default:
      return std::to_string(status);
  }
}

// Works byte by byte: "a b&c" becomes "a+b%26c", and a letter of two UTF-8 bytes becomes two
// escapes. The cast matters, as isalnum is undefined for a negative char.
static std::string FormText(std::string_view text) {
  std::string encoded;
  for (const char c : text)
    if (std::isalnum(uint8_t(c)) || std::string_view("-_.*").find(c) != std::string_view::npos)
      encoded += c;
    else
      encoded += c == ' ' ? "+" : "%" + ToUpper(ToHex({&c, 1}));
  return encoded;
}

std::string QueryOf(const Map<std::string, std::string>& parameters) {
  std::string query;
  for (const auto& [key, value] : parameters)
    query += (query.empty() ? "?" : "&") + FormText(key) + "=" + FormText(value);
  return query;
}

static std::optional<ServiceError> Read(const std::string& body, const Type& dataType, void* data) {
  const Value answer = ParseJson(body);
  if (!answer.IsTable()) return ServiceError::ServiceProvider;
  std::optional<ServiceError> error;
  // Names match in upper or lower case, and other entries are passed over.
  for (const auto& [name, value] : answer.Entries()) {
    if (SameIgnoringCase(name, "Data")) FromValue(dataType, data, value);
    if (SameIgnoringCase(name, "Error")) FromValue(TypeOf<std::optional<ServiceError>>(), &error, value);
  }
  return error;
}

std::optional<ServiceError> ReadAnswer(const std::string& body, const Type& dataType, void* data) {
  if (Trimmed(body).empty()) return ServiceError::ServiceProvider;
  try {
    return Read(body, dataType, data);
  } catch (const DataError& error) {
    std::string problem = error.what();
    // A word that is not found gives npos, and min then keeps the whole text.
    for (const char* quoting : {"last read", "found"}) problem.resize(std::min(problem.find(quoting), problem.size()));
    throw DataError("unreadable answer: " + problem);  // which may hold tokens
  }
}

}  // namespace Qov
